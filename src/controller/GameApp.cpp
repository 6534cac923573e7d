#include "controller/GameApp.h"

#include "controller/Context.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "core/managers/ScreensManager.h"
#include "platform/display/Engine.h"
#include "view/app/LoadingIndicator.h"
#include "view/app/PromotionScreen.h"
#include "view/app/StartScreen.h"
#include "view/level/GameScreen.h"
#include "view/map/MapScreen.h"
#include "view/map/StoryScreen.h"
#include "view/quests/QuestsMapScreen.h"

using namespace platform;

namespace game {

void GameApp::made() {
  Container::made();
  _loadingIndicator = make<LoadingIndicator>();
  on<&GameApp::onStage>(ADDED_TO_STAGE, *this);
}

void GameApp::onStage() {
  if (Context::hasInstance()) return;
  Context::create(*this);
  startLoading();
  if (SetupMap::SHOW_FPS) showStats();
  if (!SetupMap::IS_PRODUCTION) stage()->on<&GameApp::onKey>(KeyEvent::KEY_DOWN, *this);
}

void GameApp::startLoading() { Context::loadController().initLoadingChain(); }

void GameApp::onDispose() {
  for (const std::string& name :
       {START_SCREEN, MAP_SCREEN, QMAP_SCREEN, GAME_SCREEN, STORY_SCREEN, PROMO_SCREEN})  // wherever they are
    if (auto screen = Context::screensManager().getScreen(name)) screen->dispose();
  _loadingIndicator->dispose();
  Container::onDispose();
}

// Views ask the managers for the last time when they go.
void GameApp::afterDispose() {
  Context::end();
  Container::afterDispose();
}

void GameApp::createScreens() {
  auto add = [](const std::string& name, auto screen) {
    Context::screensManager().registerScreen(name, screen);
    return screen;
  };
  _startScreen = add(START_SCREEN, make<StartScreen>());
  _mapScreen = add(MAP_SCREEN, make<MapScreen>());
  add(QMAP_SCREEN, make<QuestsMapScreen>());
  add(GAME_SCREEN, make<GameScreen>());
  add(STORY_SCREEN, make<StoryScreen>());
  if (Context::isMobile()) add(PROMO_SCREEN, make<PromotionScreen>());
}

void GameApp::begin() { _startScreen->moveToMap(); }
void GameApp::showLoading(Call<> callback) { _loadingIndicator->show(std::move(callback)); }
void GameApp::hideLoading() { _loadingIndicator->hide(); }
bool GameApp::isCovered() const { return _loadingIndicator->covers(); }

void GameApp::showStats() { nativeStage.engine()->showStatistics(true, Context::isMobile() ? 1.5 : 1); }

void GameApp::onKey(const KeyEvent& event) {
  if (event.key.code == 'S' && event.key.control && event.key.shift) showStats();
}

}  // namespace game
