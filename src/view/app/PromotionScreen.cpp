#include "view/app/PromotionScreen.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/service/ScriptCaller.h"
#include "core/utils/AlignUtil.h"
#include "model/GameModel.h"
#include "model/PromotionModel.h"
#include "platform/Machine.h"
#include "platform/display/Box.h"
#include "util/Pivot.h"
#include "util/TallStage.h"
#include "view/parts/Parts.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr uint32_t GREY = 0x3a3a3a;
constexpr double SMALL = 0.8;       // of the banners beside the middle
constexpr double TURN_TIME = 0.5;   // seconds
constexpr double BANNER_BASE = 40;  // the picture ends so far below the banner's own place

Point pictureSize() {
  return {LayoutManager::ask("PromotionScreen.picture.width").number(0),
          LayoutManager::ask("PromotionScreen.picture.height").number(0)};
}
double bannerStep() {
  return pictureSize().x + LayoutManager::ask("PromotionScreen.bannersGroup.gap").number(0);
}

}  // namespace

void PromotionScreen::toFront(std::string_view game) {
  Value order = PromotionModel::promotionsData()["gamesOrder"];  // the model's own list, no copy
  for (int i = 0; i < int(order.size()); ++i) {
    if (order[i].text() != game) continue;
    order.erase(i);
    return order.insert(0, game);
  }
}

void PromotionScreen::show(const Value& initObj) {
  Screen::show(initObj);
  Value order = PromotionModel::promotionsData()["gamesOrder"];
  bool isFirst = Context::gameModel().gameSessionsCounter ==
                 Context::config()["PROMO_LEVELS"]["showFirstAfter"].whole(-1);
  if (initObj.has("spotlightGame")) {
    toFront(initObj["spotlightGame"].text());
  } else if (!isFirst && order.size() > 1) {  // each time the next game comes first
    order.push(Value(order[0]));
    order.erase(0);
  }
  if (!created) createChildren();
  Context::root().hideLoading();
}

void PromotionScreen::hide() {
  Screen::hide();
  Context::root().off<&PromotionScreen::onResize>(ScreenEvent::RESIZE, *this);
  removeAll(true);
  _headings.clear();
  _heart = nullptr;
  for (const std::string& picture : std::exchange(_pictures, {}))
    Context::assetsManager().removeTexture(picture);
  created = false;
}

void PromotionScreen::createChildren() {
  auto ground = add(make<Container>());  // black at both ends
  auto upper = ground->add(make<Box>(1, 1)), lower = ground->add(make<Box>(1, 1));
  upper->corners({0, 0, GREY, GREY}), lower->corners({GREY, GREY, 0, 0});
  lower->y = 1;
  _background = ground;
  addHeading();
  _banners = add(make<Container>());
  for (const Value& key : PromotionModel::promotionsData()["gamesOrder"].items()) {
    auto banner = makeBanner(PromotionModel::promotionsData()["gamesList"][key.text()]);
    banner->x = _banners->count() * bannerStep();
    _banners->add(banner);
  }
  _banners->on<&PromotionScreen::onTouch>(TouchEvent::TOUCH, *this);
  _closeButton = Parts(*this, "PromotionScreen").button("closeButton", "panels/closeButton", {*this, [this] {
                                                                                                onClose();
                                                                                              }});
  Context::root().on<&PromotionScreen::onResize>(ScreenEvent::RESIZE, *this);
  created = true;
  _page = 0;
  if (auto first = _banners->child(0)) first->scaleX = first->scaleY = 1;
  onResize();
}

void PromotionScreen::addHeading() {
  Parts parts(*this, "PromotionScreen");
  LangManager& lang = Context::langManager();
  if (!initObj.has("spotlightGame")) {
    _headings = {parts.picture("title", "moreGames"),
                 parts.text("txtMoreGames", lang.getLang("panel_crosspromo_title2"))};
    return;
  }
  _heart = parts.picture("heart", "promoHeart");
  _headings = {parts.text("txtTitle", lang.getLang("panel_crosspromo_title")),
               parts.text("txtSubtitle", lang.getLang("panel_crosspromo_subtitle"))};
}

// The game's name, its picture, and a sign that turns until the picture has come.
std::shared_ptr<Container> PromotionScreen::makeBanner(const Value& game) {
  Point size = pictureSize();
  Rect place{-size.x / 2, BANNER_BASE - size.y, size.x, size.y};
  auto banner = make<Container>();
  auto area = banner->add(make<Box>(size.x, size.y));
  area->alpha = 0;
  auto picture = banner->add(make<Image>(Context::assetsManager().getTexture("panels/promoPlaceholder")));
  picture->width(size.x), picture->height(size.y);
  area->x = picture->x = place.x, area->y = picture->y = place.y;
  auto name = Parts(*banner, "PromotionScreen").text("txtGame", game["gameName"].text());
  name->x = -name->width() / 2, name->y = place.y - 10 - name->height();
  auto spinner = banner->add(make<Image>(Context::assetsManager().getTexture("spinner")));
  AlignUtil::centerMiddle(place, *spinner);
  pivotToMiddle(*spinner);
  machine().tweens.to(*spinner, 1, {{&spinner->rotation, 2 * std::numbers::pi}},
                      {.ease = ease::linear, .repeat = -1});
  auto onPicture = [sign = spinner.get()](const Region&) { sign->dispose(); };
  const std::string& address = _pictures.emplace_back(game["picMed"].text());
  Context::assetsManager().loadPhoto(address, picture, {*spinner, onPicture});
  banner->scaleX = banner->scaleY = SMALL;
  return banner;
}

void PromotionScreen::onResize() {
  Rect stage = AlignUtil::stageRect();
  _background->width(stage.width), _background->height(stage.height);
  LayoutManager::position(*_closeButton, "PromotionScreen.closeButton", {0, TallStage::margin()});
  LayoutManager::positionFromRight(*_closeButton, "PromotionScreen.closeButton");
  for (const auto& heading : _headings) AlignUtil::center(stage, *heading);
  if (_heart && !Context::isLandscape()) {
    AlignUtil::center(stage, *_heart);
    _heart->y = _headings.back()->boundsInParent().bottom() + 20;
  }
  AlignUtil::middle(stage, *_banners, 30);
  _banners->x = std::trunc(stage.width / 2 - _page * bannerStep());
}

void PromotionScreen::currentPage(int page) {
  Tweens& tweens = machine().tweens;
  auto grow = [&](int index, double scale) {
    if (auto banner = _banners->child(index))
      tweens.to(*banner, TURN_TIME, {{&banner->scaleX, scale}, {&banner->scaleY, scale}});
  };
  if (page != _page) grow(_page, SMALL), grow(page, 1);
  _page = page;
  tweens.to(*_banners, TURN_TIME,
            {{&_banners->x, std::trunc(AlignUtil::STAGE_WIDTH / 2 - _page * bannerStep())}});
}

// The row follows the finger; a short touch on the banner in the middle opens its page.
void PromotionScreen::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*_banners);
  if (!touch) return;
  if (touch->phase == Phase::began) _swiping = true;
  if (!_swiping) return;
  bool isTap = touch->distance() < SWIPE_THRESHOLD;
  if (touch->phase == Phase::ended) {
    _swiping = false;
    currentPage(_page);
    auto banner = _banners->child(_page);
    if (isTap && banner && banner->contains(touch->target.get())) onTap();
  } else if (touch->phase == Phase::moved && !isTap) {
    _banners->x += std::trunc(touch->at.x - touch->before.x);
    double way = _banners->x - (AlignUtil::STAGE_WIDTH / 2 - _page * bannerStep());
    if (std::fabs(way) <= SWIPE_OFFSET) return;
    _swiping = false;
    currentPage(std::clamp(_page + (way < 0 ? 1 : -1), 0, _banners->count() - 1));
  }
}

void PromotionScreen::onTap() {
  const std::string& game = PromotionModel::promotionsData()["gamesOrder"][_page].text();
  Context::callsMap().gotoURL(PromotionModel::storePage(PromotionModel::promotionsData()["gamesList"][game]));
  if (game == initObj["spotlightGame"].text() && PromotionModel::hasLivesPromoData())
    ScriptCaller::call(
        CallsMap::CROSS_PROMO_STATS_ENDPOINT, {}, {},
        Value::map({{"from", "kv"}, {"to", PromotionModel::livesPromotionsData()["game_name"]}}));
}

void PromotionScreen::onClose() {
  Value next =
      initObj.has("pendingEvents") ? Value::map({{"pendingEvents", initObj["pendingEvents"]}}) : Value();
  Context::root().send(ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::MAP_SCREEN, .initObj = next});
}

}  // namespace game
