#include "view/screens/MapScreen.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/AlignUtil.h"
#include "events/SlotsEvent.h"
#include "events/TutorialEvent.h"
#include "model/DailyBonusModel.h"
#include "model/EndGameLoopModel.h"
#include "model/GameModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/device/Window.h"
#include "view/components/Map3.h"
#include "view/components/MapControls.h"
#include "view/components/MapScroller.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr double DAILY_BONUS_AFTER = 0.1;  // seconds
constexpr double LESSON_AFTER = 2.5;       // then the buttons that it points at have slid in
constexpr int EGL_LESSON = 901;

// The last of what is pending, for players who have passed all levels.
void addEndGameLesson(std::shared_ptr<PendingEvents>& pending) {
  if (!Context::endGameLoopModel().showEndGameTutorial() || !Context::gameModel().isAllLevelsPassed() ||
      !Context::isOnline())
    return;
  if (!pending) pending = std::make_shared<PendingEvents>();
  pending->events.push_back(
      {TutorialEvent::TRIGGER_TUTORIAL, {.trigger = "eglButtonShow", .triggerValue = EGL_LESSON}});
}

}  // namespace

void MapScreen::made() {
  Screen::made();
  _delivery = make<PendingDelivery>();
  GameApp& root = Context::root();
  root.on<&MapScreen::onResize>(ScreenEvent::RESIZE, *this);
  root.on<&MapScreen::refresh>(UserEvent::USER_LOADED, *this);
  root.on<&MapScreen::refresh>(SlotsEvent::DAILY_BONUS_CLOSED, *this);
  root.on<&MapScreen::onLocaleChange>(UserEvent::LOCALE_CHANGE, *this);
}

void MapScreen::show(const Value& initObj) {
  Screen::show(initObj);
  // A new player's first level does without them.
  if (!_assets.ready(SetupMap::commonAtlases(), {}, {*this, [this] { show(Value(this->initObj)); }})) return;
  Context::setupMap().onCommonAtlasLoaded();
  auto pending = initObj["pendingEvents"].object<PendingEvents>();
  addEndGameLesson(pending);
  Context::root().showLoading();  // until the map is there
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  if (!created) createChildren();
  UserModel& user = Context::userModel();
  bool isFromQuest = initObj["backFromQuest"].boolean() && !Context::tourneySystem().playingNowTGame;
  _map->changeMap(pending, isFromQuest ? user.currentQuest : nullptr);
  user.currentQuest = nullptr;
  Context::soundsMap().updateMusic();
  if (_mapScroller) _mapScroller->updateThumb();
  Context::endGameLoopModel().isMapActive(true);
  updateButtons();
  if (_greeting.open()) return;  // a lesson would lie over it: it comes at the next showing
  machine().clock.after(DAILY_BONUS_AFTER, {*this, [] { Context::dailyBonusModel().tryDailyBonus(); }});
  machine().tweens.after(LESSON_AFTER, {*this, [this, has = pending != nullptr] { startLesson(has); }});
}

// On duels, or on quests.
void MapScreen::startLesson(bool hasPending) const {
  const TournamentSystem& tourney = Context::tourneySystem();
  if (Context::popUpManager().panelsNo() > 0 || Context::gameModel().started() || tourney.playingNowTGame)
    return;  // another time
  auto trigger = [](const Value& value) {
    Context::root().send(TutorialEvent::TRIGGER_TUTORIAL, {.trigger = "showMap", .triggerValue = value});
  };
  bool knowsDuels = Context::tutorialsModel().checkThatTutorialViewed("showMap", 0);
  if (SetupMap::TOURNAMENT_MODE && tourney.isNew() && Context::isFBConnected() && !knowsDuels)
    trigger(0);
  else if (Context::userModel().questsAreNew() && !hasPending)
    trigger("q1");
}

void MapScreen::createChildren() {
  _map = make<Map3>(*_delivery);
  _mapSheet = add(make<TouchSheet>(_map, AlignUtil::stageRect()));
  _mapSheet->name = "mapSheet";
  _mapSheet->lockZoom(true);
  _map->mapSheet(*_mapSheet);
  _mapSheet->on<&MapScreen::onScrollComplete>(TouchSheet::COMPLETE, *this);
  if (ENABLE_MAP_SCROLLER) {
    _mapScroller = add(make<MapScroller>(*_mapSheet, *_map));
    _mapScroller->enabled(true);
  }
  _controls = add(make<MapControls>());
  created = true;
  onResize();
}

void MapScreen::removeChildren() {
  removeAll(true);
  _mapSheet = nullptr, _map = nullptr, _mapScroller = nullptr, _controls = nullptr;
  created = false;
}

void MapScreen::updateButtons() {
  if (created) _controls->updateButtons();
}

void MapScreen::onScrollComplete() { _map->updateMapAnimations(); }

void MapScreen::onResize() {
  if (!created) return;
  _mapSheet->viewport(AlignUtil::stageRect());
  _map->centre();
  if (!_mapScroller) return;
  Point usual = LayoutManager::getDefaultLayoutSize(Context::isLandscape());
  LayoutManager::position(*_mapScroller, "MapScreen.mapScroller",
                          {0, (AlignUtil::STAGE_HEIGHT - usual.y) / 2});
}

// The player's data are new. A hidden map is brought up to date when it's shown.
void MapScreen::refresh() {
  if (!created || !stage()) return;
  _map->changeMap();
  updateButtons();
}

void MapScreen::onLocaleChange() {
  if (!created) return;
  removeChildren();
  if (stage()) show();
}

void MapScreen::hide() {
  Screen::hide();
  _assets.forget();
  _greeting.onLeave();
  Context::dailyBonusModel().shownAutomatically = true;
  Context::endGameLoopModel().isMapActive(false);
  if (LoadController::LOADING_POLICY != LoadController::LOAD_AND_UNLOAD) return;
  removeChildren();
  Context::animationsManager().removeTextureAtlases(SetupMap::mapAtlases());
  for (const auto& atlases : {SetupMap::mapAtlases(), SetupMap::mapSlices()})
    Context::assetsManager().removeAtlases(atlases);
  for (const char* font : {"Merge Pro Bold1", "Merge Pro Bold2"}) machine().fonts.remove(font);
}

}  // namespace game
