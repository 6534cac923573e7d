#include "view/map/MapScreen.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/PendingDelivery.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/ScreensManager.h"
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
#include "view/map/Map3.h"
#include "view/map/MapControls.h"
#include "view/map/MapScroller.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr double LESSON_AFTER = 2.5;  // seconds: then the buttons that it points at have slid in
constexpr int EGL_LESSON = 901;

}  // namespace

void MapScreen::made() {
  Screen::made();
  inst = this;
  _delivery = make<PendingDelivery>(*this);
  GameApp& root = Context::root();
  if (Context::isMobile()) root.on<&MapScreen::onResize>(ScreenEvent::RESIZE, *this);
  root.on<&MapScreen::refresh>(UserEvent::USER_LOADED, *this);
  root.on<&MapScreen::refresh>(SlotsEvent::DAILY_BONUS_CLOSED, *this);
  root.on<&MapScreen::onLocaleChange>(UserEvent::LOCALE_CHANGE, *this);
}

void MapScreen::onDispose() {
  if (inst == this) inst = nullptr;
  Screen::onDispose();
}

void MapScreen::show(const Value& initObj) {
  Screen::show(initObj);
  // A new player comes here from his first level, which needs no common atlases.
  if (!_assets.ready(SetupMap::commonAtlases(), {}, {*this, [this] { show(Value(this->initObj)); }})) return;
  Context::setupMap().onCommonAtlasLoaded();
  Context::root().showLoading();  // until the map is there
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  if (!created) createChildren();
  UserModel& user = Context::userModel();
  _map->changeMap(initObj["pendingEvents"].object<PendingEvents>(),
                  initObj["backFromQuest"].boolean() ? user.currentQuest : nullptr);
  user.currentQuest = nullptr;
  Context::soundsMap().updateMusic();
  if (_mapScroller) _mapScroller->updateThumb();
  Context::endGameLoopModel().isMapActive(true);
  updateButtons();
  // An update is offered before all else: who is quick would never see it.
  _delivery->onTold = _greeting.openUpdate() ? Call<>() : Call<>{*this, [this] { greet(); }};
}

// Until the player has heard how his last level has ended, he presses nothing here.
Node* MapScreen::hitTest(Point local) { return _delivery->awaitsResult() ? nullptr : Screen::hitTest(local); }

// The delivery has told all that the last level has left.
void MapScreen::greet() {
  if (_greeting.open()) return;  // a lesson comes at the next showing
  Context::dailyBonusModel().tryDailyBonus();
  _delivery->onTold = {*this, [] { startLesson(); }};
  _delivery->start(LESSON_AFTER, 1);
}

// About what is new to the player: levels without end, duels, or quests.
void MapScreen::startLesson() {
  bool hasLoop = Context::endGameLoopModel().showEndGameTutorial() &&
                 Context::gameModel().isAllLevelsPassed() && Context::isOnline();
  struct {
    bool isDue;
    const char* trigger;
    Value value;
  } lessons[] = {{hasLoop, TutorialEvent::TUTORIAL_TRIGGER_EGL_BUTTON_SHOW, EGL_LESSON},
                 {Context::tourneySystem().isNew() && Context::isFBConnected(),
                  TutorialEvent::TUTORIAL_TRIGGER_SHOW_MAP, 0},
                 {Context::userModel().questsAreNew(), TutorialEvent::TUTORIAL_TRIGGER_SHOW_MAP, "q1"}};
  for (const auto& [isDue, trigger, value] : lessons)
    if (isDue && !Context::tutorialsModel().checkThatTutorialViewed(trigger, value))
      return Context::root().send(TutorialEvent::TRIGGER_TUTORIAL,
                                  {.trigger = trigger, .triggerValue = value});
}

void MapScreen::createChildren() {
  _map = make<Map3>(*_delivery);
  _mapSheet = add(make<TouchSheet>(_map, AlignUtil::stageRect()));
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

std::shared_ptr<Node> MapScreen::coinsBar() const { return _controls ? _controls->coinsBar() : nullptr; }
std::shared_ptr<Node> MapScreen::livesBar() const { return _controls ? _controls->livesBar() : nullptr; }

void MapScreen::onScrollComplete() { _map->updateMapAnimations(); }

void MapScreen::onResize() {
  if (!created) return;
  _mapSheet->viewport(AlignUtil::stageRect());
  _map->centre();
  if (!_mapScroller) return;
  LayoutManager::position(*_mapScroller, "MapScreen.mapScroller",
                          {0, (AlignUtil::STAGE_HEIGHT - LayoutManager::drawnSize().y) / 2});
}

// The player's data are new. A hidden map is brought up to date when it's shown.
void MapScreen::refresh() {
  if (!created || Context::screensManager().currentScreen() != this) return;
  _map->changeMap();
  updateButtons();
}

void MapScreen::onLocaleChange() {
  if (!created) return;
  removeChildren();
  if (Context::screensManager().currentScreen() == this) show();
}

void MapScreen::hide() {
  Screen::hide();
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
