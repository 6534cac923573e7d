#include "util/ScreenAssets.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/ScreensManager.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "platform/Machine.h"
#include "util/Callback.h"

using namespace platform;
using core::AssetsManager;

namespace game {
namespace {

constexpr double BREATH = 0.033;  // seconds

}  // namespace

bool ScreenAssets::ready(const std::vector<core::AtlasRecord>& atlases,
                         const std::vector<std::string>& pictures, Call<> again, Call<> back,
                         std::string type) {
  AssetsManager& assets = Context::assetsManager();
  bool isReady = true, isAsking = _rounds < _most;
  auto ask = [&](bool isThere, auto enqueue) {
    if (isThere) return;
    isReady = false;
    if (isAsking) enqueue();
  };
  for (const core::AtlasRecord& atlas : atlases)
    ask(assets.hasAtlases({atlas}), [&] { assets.enqueueAtlas(atlas); });
  for (const std::string& picture : pictures)
    ask(assets.hasTexture(AssetsManager::nameOf(picture)), [&] { assets.enqueueTexture(picture); });
  _rounds = isReady || !isAsking ? 0 : _rounds + 1;
  if (isReady) return true;
  if (isAsking) {
    Context::root().showLoading();
    auto show = [again = std::move(again), asker = Context::screensManager().currentScreen()] {
      if (Context::screensManager().currentScreen() == asker) again();  // else the player has gone on
    };
    assets.loadQueue({Context::root(), [show](double ratio) {
                        if (ratio == 1) machine().tweens.after(BREATH, {Context::root(), show});
                      }});
    return false;
  }
  back();
  ServerError error{"alert_serverError_assets", std::move(type)};
  if (!back && error.type != "fatalError") error.callback = Callback::of(std::move(again));
  Context::dispatcher()->send(OpenAlertEvent::SERVER_ERROR_ALERT, {.initObj = with(error)});
  return false;
}

}  // namespace game
