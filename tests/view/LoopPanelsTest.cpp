#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/PopUpManager.h"
#include "events/OpenPanelEvent.h"
#include "model/EndGameLoopModel.h"
#include "model/GameModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "tests/support/Heard.h"
#include "tests/support/StartWorld.h"
#include "view/app/ServerErrorAlert.h"
#include "view/app/WelcomePanel.h"
#include "view/endless/LevelEndPanelEgl.h"
#include "view/endless/LevelStartPanelEgl.h"
#include "view/endless/RewardPanelEgl.h"
#include "view/endless/ThermometerEGL.h"

using namespace game;
using namespace platform;

namespace {

// A player who has passed the whole map.
class EndlessSet : public StartWorld {
 protected:
  explicit EndlessSet(bool isMobile = true) : StartWorld(isMobile) {
    Value passed = Value::list(), stars = Value::list();
    for (int level = 1; level <= 200; ++level) passed.push(level), stars.push(3);
    for (const char* list : {"levelNums", "highScores"}) userData.set(list, passed);
    userData.set("levelStars", stars);
    start();
    seconds(3);
    Context::tutorialsModel().loadTutorials({});
  }
  template <class T>
  void pressIn(const char* name) {
    auto find = [name] {
      auto panel = Context::popUpManager().getPanel<T>();
      auto button = panel ? dynamic_cast<core::Button*>(panel->find(name)) : nullptr;
      return button && button->visible() && button->isEnabled() ? button : nullptr;
    };
    waitFor([&] { return find() != nullptr; }, 40);
    seconds(2);
    press(centre(*find()));
  }
};

struct EndlessPage : EndlessSet {
  EndlessPage() : EndlessSet(false) {}
};

}  // namespace

TEST_F(EndlessSet, IsPlayedFromItsPanelToItsGift) {
  const EndGameLoopModel& loop = Context::endGameLoopModel();
  int gift = loop.rewardLevels().at(0);
  for (int step = 1; step <= gift; ++step) {
    EXPECT_EQ(loop.currentLevel(), step);
    Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL_EGL);
    pressIn<LevelStartPanelEgl>("playButton");
    waitFor([] { return Context::gameModel().playing; }, 30);
    EXPECT_EQ(static_cast<TextField&>(node("txtLevelNum")).text(), "Step " + std::to_string(step) + " of 15");
    Context::gameModel().endGame(GameModel::END_SUCCESS);
    if (step < gift) pressIn<LevelEndPanelEgl>("continueButton");
    if (step == 1) pressIn<WelcomePanel>("secondButton");  // the map asks him to sign in, once
    seconds(1);
  }
  waitFor([] { return Context::popUpManager().getPanel<RewardPanelEgl>() != nullptr; }, 20);
  int coins = Context::userModel().coins();
  pressIn<RewardPanelEgl>("claimButton");
  EXPECT_EQ(Context::userModel().coins() - coins, loop.rewards()[0]["coins"].whole());
  pressIn<LevelEndPanelEgl>("continueButton");
}

// New levels have come, and the player reaches a gift when the set's time has run out.
TEST_F(EndlessSet, GivesItsGiftAlsoAfterItsTime) {
  Value(Context::config()["LEVELS_BATCHING"]).set("maxLevel", 300);
  Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::MAP_SCREEN});
  pressIn<WelcomePanel>("secondButton");
  seconds(1);
  EndGameLoopModel& loop = Context::endGameLoopModel();
  int64_t now = Context::userModel().user()->currentTime;
  loop.loadData(Value::map(
      {{"current_level", loop.rewardLevels().at(1)}, {"seed", 5}, {"active", true}, {"expire", now + 30}}));
  Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL_EGL);
  pressIn<LevelStartPanelEgl>("playButton");
  waitFor([] { return Context::gameModel().playing; }, 30);
  seconds(30);
  Context::gameModel().endGame(GameModel::END_SUCCESS);
  auto end = [] { return Context::popUpManager().getPanel<LevelEndPanelEgl>(); };
  waitFor([&] { return end() != nullptr; });
  windowStage->deactivated();
  windowStage->poll(20);
  windowStage->activated();
  seconds(1);
  EXPECT_FALSE(end()->touchable) << "he would go on without the gift";
  pressIn<RewardPanelEgl>("claimButton");
  EXPECT_FALSE(loop.isAvailable());
}

TEST_F(EndlessSet, ItsPanelStaysInAWindowThatChangesItsShape) {
  Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL_EGL);
  seconds(2);
  for (Point size : {Point{390, 844}, {768, 1024}}) {
    window.resize(size);
    seconds(0.1);
    EXPECT_GT(centre(node("closeButton")).y, 0) << "nobody could close it";
  }
}

TEST_F(EndlessSet, ItsGiftIsSeenWholeHoweverThePhoneIsTurned) {
  window.resize({1024, 768});
  seconds(0.1);
  Context::dispatcher()->send(OpenPanelEvent::REWARD_PANEL_EGL);
  auto& gift = *Context::popUpManager().getPanel<RewardPanelEgl>();
  waitFor([&] { return gift.ready(); });
  double x = gift.x, y = gift.y;
  seconds(3);
  EXPECT_EQ(Point(gift.x, gift.y), Point(x, y)) << "what flies out of its box would miss it";
  Rect headline = gift.find("txtTitle")->bounds(&stage());
  EXPECT_GE(headline.y, 0);
  for (Point size : {Point{768, 1024}, {1024, 768}}) {
    window.resize(size);
    seconds(0.1);
  }
  EXPECT_EQ(gift.find("txtTitle")->bounds(&stage()).width, headline.width);
}

TEST_F(EndlessSet, ItsButtonCoversNoSale) {
  Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::MAP_SCREEN});
  pressIn<WelcomePanel>("secondButton");  // a guest, whose button to sign in stands below it
  for (Point size : {Point{1024, 768}, {768, 1024}}) {
    window.resize(size);
    seconds(0.1);
    EXPECT_LE(node("specialSaleBar").bounds(&root()).bottom(), node("eglButtonBar").bounds(&root()).y);
  }
}

TEST_F(EndlessPage, AStepWithoutPicturesLeavesNothingBehind) {
  mayLog("assets: ");
  std::string folder = std::exchange(core::AssetsManager::BASE_PATH, "./nowhere");
  Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL_EGL);
  pressIn<LevelStartPanelEgl>("playButton");
  pressIn<ServerErrorAlert>("okButton");
  core::AssetsManager::BASE_PATH = folder;
  waitFor([] { return !Context::root().isCovered(); }, 30);
  EXPECT_FALSE(Context::endGameLoopModel().isSetStarted) << "or the next level would count for the set";
}

TEST_F(EndlessSet, GivesItsGiftsWithoutItsClips) {
  auto gift = Heard<OpenPanelEvent>::on(OpenPanelEvent::REWARD_PANEL_EGL);
  make<ThermometerEGL>()->playLevelCompleteAnimation(Context::endGameLoopModel().rewardLevels().at(0) + 1,
                                                     true, true, false);
  EXPECT_EQ(gift->times, 1);
}
