#include "main/StandIns.h"

#include <cmath>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/service/ScriptCaller.h"
#include "core/ui/Button.h"
#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/display/Box.h"
#include "platform/display/Engine.h"
#include "platform/storage/Secrets.h"

using namespace platform;

namespace game {
namespace {

// The game hears of an advert when it is closed. A player who closes it before its time is over has no
// reward.
class ShownAdverts : public Adverts {
 public:
  ShownAdverts(std::string setting, WindowStage& stage) : Adverts(std::move(setting)), _stage(stage) {
    seconds = 0;
  }
  void showInterstitial() override {
    if (interstitialReady()) show({*this, [this] { Adverts::showInterstitial(); }});
  }
  void showRewarded() override {
    if (rewardedReady()) show({*this, [this] { Adverts::showRewarded(); }});
  }

 protected:
  void onDispose() override {
    if (_view) _view->dispose();
  }

 private:
  void show(Call<> report) {
    core::AssetsManager& assets = Context::assetsManager();
    Stage& stage = _stage.engine()->stage();  // above the game, where touches arrive
    Point size{stage.stageWidth, stage.stageHeight};
    double unit = std::min(size.x, size.y) / 10;
    _left = duration;
    _view = stage.add(make<Container>());
    _view->add(make<Box>(size.x, size.y, 0x2f5d3a));
    auto picture = _view->add(make<Image>(assets.getTexture("anonymous")));
    core::AlignUtil::fit(Rect{0, 0, size.x, size.y}, *picture, false, 0.6);
    TextFormat format;
    format.font = "Merge Pro Bold", format.size = unit * 0.6, format.colour = 0xffffff;
    auto txtLeft = _view->add(make<TextField>(unit * 2, unit, std::to_string(_left), format));
    machine().clock.every(1, {*_view, [this, txtLeft = txtLeft.get()] {
                                if (_left > 0) txtLeft->text(std::to_string(--_left));
                              }});
    auto close = _view->add(core::Button::createButton(assets.getTexture("panels/closeButton"),
                                                       {*this, [this, report] { end(report); }}));
    core::AlignUtil::fit(Rect{size.x - unit * 1.3, unit * 0.3, unit, unit}, *close, false);
  }

  void end(const Call<>& report) {
    std::string usual = setting;
    if (_left > 0 && setting == "ready") setting = "closed";
    report();
    setting = usual;
    _view->dispose();
  }

  static constexpr int duration = 5;  // seconds
  WindowStage& _stage;
  std::shared_ptr<Container> _view;
  int _left = 0;
};

}  // namespace

void showAdverts(Extensions& extensions, WindowStage& stage) {
  std::string setting = extensions.adverts->setting;
  extensions.adverts->dispose();
  extensions.adverts = make<ShownAdverts>(setting, stage);
}

void keepSession(SocialNetwork& network) {
  network.tellsAtStart = machine().device.os == "Android";
  auto keep = [](const Value& id) { machine().secrets->set("socialNetwork", "account", id); };
  if (machine().secrets->get("socialNetwork", "account") == network.account.userId) network.signIn();
  network.on(SocialNetwork::SESSION_OPENED, {network, [&network, keep] { keep(network.account.userId); }});
  network.on(SocialNetwork::SESSION_CLOSED, {network, [keep] { keep(nullptr); }});
}

void deliverRequests(SocialNetwork& network) {
  auto deliver = [&network, next = size_t(0)]() mutable {  // one after the other
    while (network.calls[next].name != "request") ++next;
    const Value& request = network.calls[next++].data;
    core::ScriptCaller::call(SetupMap::API_PATH + "/sendRequest", {}, {},
                             Value::map({{"userId", network.account.userId},
                                         {"token", network.account.text},
                                         {"to", writeJson(request["recipients"])},
                                         {"data", request["data"]}}));
  };
  network.on(SocialNetwork::REQUEST_COMPLETED, {network, deliver});
}

}  // namespace game
