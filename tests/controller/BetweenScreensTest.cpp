#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/ScreensManager.h"
#include "events/MapEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "tests/support/Heard.h"
#include "tests/support/LevelOnScreen.h"
#include "view/app/OfflineAlert.h"
#include "view/app/ServerErrorAlert.h"
#include "view/app/UpdateAppAlert.h"
#include "view/level/ExitGameAlert.h"
#include "view/level/LevelEndPanel.h"
#include "view/level/LevelStartPanel.h"
#include "view/map/OpenLevel.h"

using namespace game;
using namespace platform;
using core::AssetsManager;

namespace {

// A player who presses in a hurry loses nothing.
class BetweenScreensTest : public LevelOnScreen {
 protected:
  using LevelOnScreen::LevelOnScreen;
  template <class T>
  static bool isOpen() {
    return Context::popUpManager().getPanel<T>() != nullptr;
  }
  static std::string screen() { return Context::screensManager().currentScreenName(); }
  // Taps them one after the other, as fast as fingers can.
  void tapUntil(const std::function<bool()>& done, const std::vector<const char*>& names) {
    for (size_t i = 0; i < 600 && !done(); ++i) {
      Node* found = root().find(names[i % names.size()]);
      Point at = found && found->visible() ? centre(*found) : Point();
      begin(at);
      frames(2);
      end(at);
    }
    ASSERT_TRUE(done());
  }
};

class BetweenPagesTest : public BetweenScreensTest {
 protected:
  BetweenPagesTest() : BetweenScreensTest(false) {}
};

}  // namespace

TEST_F(BetweenScreensTest, NothingOpensBeforeTheResult) {
  auto starts = Heard<OpenPanelEvent>::on(OpenPanelEvent::LEVEL_START_PANEL);
  open(7);
  Context::dispatcher()->send(OpenAlertEvent::EXIT_GAME_ALERT);
  Context::gameModel().endGame(GameModel::END_MOVESOUT);
  tapUntil([] { return isOpen<LevelEndPanel>(); }, {"level7", "level6", "storyButton", "questsButton"});
  EXPECT_EQ(Context::popUpManager().panelsNo(), 1) << "the level's own has gone with it";
  EXPECT_EQ(screen(), GameApp::MAP_SCREEN);
  EXPECT_EQ(starts->times, 0);

  pressIn(panel<LevelEndPanel>(), "tryAgainButton");
  panel<LevelStartPanel>();
  tapUntil([] { return Context::gameModel().playing; },
           {"playButton", "level7", "level6", "storyButton", "questsButton"});
  EXPECT_EQ(starts->times, 1);
  EXPECT_EQ(Context::popUpManager().panelsNo(), 0);
  EXPECT_EQ(screen(), GameApp::GAME_SCREEN);
}

TEST_F(BetweenScreensTest, NobodyOutrunsAnUpdate) {
  SetupMap::NOTIFICATION = Value::map({{"title", "alert_offline_title"}, {"message", "egl_offline"}});
  open(7);
  Context::gameModel().endGame(GameModel::END_MOVESOUT);
  tapUntil([] { return isOpen<UpdateAppAlert>(); }, {"level7", "level6"});
  seconds(3);
  EXPECT_EQ(Context::popUpManager().panelsNo(), 1) << "the result waits";
  pressIn(panel<UpdateAppAlert>(), "okButton");
  pressIn(panel<LevelEndPanel>(), "closeButton");
}

TEST_F(BetweenScreensTest, TheCloudsCoverAPhoneThatTurns) {
  Context::root().showLoading();
  seconds(1);
  for (Point size : {Point{1950, 900}, {900, 1950}}) {
    window.resize(size);
    frames(1);
    Rect clouds = node("cloudsAnim").parent()->bounds(&stage());
    EXPECT_TRUE(clouds.x <= 0 && clouds.right() >= stage().stageWidth) << size.x;
    EXPECT_NEAR(centre(node("loadingAnim")).x, stage().stageWidth / 2, 5) << size.x;
  }
}

TEST_F(BetweenScreensTest, WhatHasntBeenToldWaitsForTheNextVisit) {
  auto houses = Heard<MapEvent>::on(MapEvent::BUILD_HOUSE_EVENT);
  open(31);
  Context::gameModel().debugWin();
  panel<LevelEndPanel>().close();
  openLevel({32});  // in the same moment
  pressIn(panel<LevelStartPanel>(), "playButton");
  waitFor([] { return Context::gameModel().playing; }, 30);
  seconds(5);
  EXPECT_EQ(houses->times, 0);
  Context::gameModel().endGame(GameModel::END_EXIT);
  auto& result = panel<LevelEndPanel>();
  EXPECT_EQ(argsOf<LevelResult>(result.initObj).levelNo, 32);
  double stump = node("level31").height();
  pressIn(result, "closeButton");
  waitFor([&] { return houses->times == 1; });
  EXPECT_EQ(houses->last.levelNo, 31);
  seconds(5);
  EXPECT_GT(node("level31").height(), stump);
}

TEST_F(BetweenScreensTest, WhatIsToldMeanwhileIsStillRead) {
  for (const std::string& next : {GameApp::MAP_SCREEN, GameApp::GAME_SCREEN}) {
    Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                                {.screenName = next, .initObj = Value::map({{"level", 7}})});
    seconds(0.3);
    Context::dispatcher()->send(OpenAlertEvent::OFFLINE_ALERT);
    waitFor([&] { return screen() == next && !Context::root().isCovered(); }, 20);
    seconds(1);
    pressIn(panel<OfflineAlert>(), "okButton");
    seconds(1);
    EXPECT_FALSE(isOpen<OfflineAlert>());
  }
}

TEST_F(BetweenPagesTest, OnlyItsEndLeadsOutOfALevel) {
  auto ask = [](const std::string& name) {
    Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                                {.screenName = name, .initObj = Value::map({{"level", 21}})});
  };
  ask(GameApp::GAME_SCREEN);
  waitFor(GameApp::GAME_SCREEN);
  ask(GameApp::MAP_SCREEN);
  seconds(5);
  EXPECT_FALSE(Context::gameModel().started()) << "it was left while its pictures were loaded";
  open(7);
  ask(GameApp::MAP_SCREEN);
  ask(GameApp::GAME_SCREEN);
  seconds(5);
  EXPECT_EQ(screen(), GameApp::GAME_SCREEN);
  Context::gameModel().endGame(GameModel::END_SUCCESS);
  ask(GameApp::GAME_SCREEN);
  EXPECT_EQ(argsOf<LevelResult>(panel<LevelEndPanel>().initObj).levelNo, 7);
}

TEST_F(BetweenPagesTest, NobodyIsAskedTheSameTwice) {
  auto likes = Heard<OpenPanelEvent>::on(OpenPanelEvent::LIKE_PANEL);
  open(35);
  for (int lost = 1; lost <= 3; ++lost) {  // each time the question waits for the map
    Context::gameModel().endGame(GameModel::END_MOVESOUT);
    pressIn(panel<LevelEndPanel>(), lost < 3 ? "tryAgainButton" : "closeButton");
    if (lost == 3) break;
    pressIn(panel<LevelStartPanel>(), "playButton");
    waitFor([] { return Context::gameModel().playing; }, 40);
  }
  for (int i = 0; i < 5; ++i) {
    seconds(2);
    Context::popUpManager().closeAllPanels();
  }
  EXPECT_EQ(likes->times, 1);
}

TEST_F(BetweenPagesTest, PicturesThatDontComeLeadBack) {
  mayLog("assets: ");
  auto change = [](const std::string& name, const Value& initObj) {
    Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = name, .initObj = initObj});
  };
  auto read = [this] { pressIn(panel<ServerErrorAlert>(), "okButton"); };
  std::string folder = AssetsManager::BASE_PATH;
  change(GameApp::MAP_SCREEN, {});
  waitFor([this] { return root().find("level31") != nullptr; });
  seconds(2);
  for (const auto& [name, initObj] : {std::pair{GameApp::GAME_SCREEN, Value::map({{"level", 9}})},
                                      {GameApp::STORY_SCREEN, Value()},
                                      {GameApp::QMAP_SCREEN, Value::map({{"level", 10001}})}}) {
    for (bool isThere : {false, true}) {
      AssetsManager::BASE_PATH = isThere ? folder : "./nowhere";
      change(name, initObj);
      if (!isThere) read();
      waitFor(
          [&] { return screen() == (isThere ? name : GameApp::MAP_SCREEN) && !Context::root().isCovered(); });
      seconds(2);
    }
    Context::gameModel().endGame(GameModel::END_EXIT);
    change(GameApp::MAP_SCREEN, {});
    waitFor(GameApp::MAP_SCREEN);
    seconds(2);
  }
  change(GameApp::STORY_SCREEN, {});
  seconds(2);
  AssetsManager::BASE_PATH = "./nowhere";
  Context::assetsManager().removeAtlases(SetupMap::mapAtlases());
  change(GameApp::MAP_SCREEN, {});
  read();
  AssetsManager::BASE_PATH = folder;
  read();  // there is no way back: he tries again
  waitFor([this] { return root().find("level31") != nullptr; });
}
