#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/AlignUtil.h"
#include "events/UserEvent.h"
#include "tests/support/Heard.h"
#include "tests/support/StartWorld.h"

using namespace game;
using namespace platform;
using core::AlignUtil;

namespace {

class PhoneFrame : public StartWorld {
 protected:
  void startAndWait() {
    start();
    waitFor([this] { return root().find("startGameButton") != nullptr; });
  }
};

TEST_F(PhoneFrame, FitsEveryScreen) {
  start();
  EXPECT_EQ(windowStage->count(), 1) << "the splash";
  waitFor(GameApp::START_SCREEN);
  struct Case {
    Point screen;
    int width, height;
  };
  for (auto [screen, width, height] : {Case{{1080, 2340}, 768, 1664},
                                       {{2340, 1080}, 1664, 768},
                                       {{768, 1024}, 768, 1024},
                                       {{1, 1}, 768, 768}}) {
    window.resize(screen);
    EXPECT_EQ(stage().stageWidth, width);
    EXPECT_EQ(AlignUtil::STAGE_HEIGHT, height);
    EXPECT_EQ(stage().viewport.width, std::max(32, int(screen.x)));
    EXPECT_EQ(windowStage->count(), 0) << "it never comes back";
  }
}

TEST_F(PhoneFrame, HidesWhileItsTexturesAreLost) {
  switches = Value::map({{"platform", "Android"}, {"os-text", "Linux"}});
  startAndWait();
  auto resized = Heard<core::ScreenEvent>::on(core::ScreenEvent::RESIZE);
  window.resize({1080, 2340});
  EXPECT_FALSE(root().visible());
  EXPECT_EQ(resized->times, 0);
  seconds(2);
  EXPECT_TRUE(root().visible());
  EXPECT_EQ(resized->times, 1);
}

TEST_F(PhoneFrame, WaitsTenMinutesForThePlayer) {
  startAndWait();
  auto back = Heard<UserEvent>::on(UserEvent::APP_REACTIVATE_TIME);
  windowStage->deactivated();
  EXPECT_TRUE(Context::soundsManager().isMute());
  EXPECT_FALSE(engine->running());
  seconds(599);
  windowStage->activated();
  EXPECT_NEAR(double(back->last.time), 599000, 100);
  EXPECT_FALSE(Context::soundsManager().isMute());
  seconds(10);
  EXPECT_FALSE(window.closed());
  windowStage->deactivated();
  seconds(601);
  EXPECT_TRUE(window.closed());
}

TEST_F(PhoneFrame, SendsWhatWaitsWhenTheNetworkIsBack) {
  switches = Value::map({{"platform", "Android"}, {"os-text", "Linux"}, {"online", "yes"}});
  startAndWait();
  Reachability& network = *machine().extensions->network;
  network.change(false);
  seconds(1);
  Context::serverQueue().enqueueCall("LivesService", "removeLife");
  asked();
  seconds(1);
  EXPECT_TRUE(asked().empty());
  network.change(true);
  seconds(1);
  EXPECT_EQ(asked(), std::vector<std::string>{"CallsService.processCalls"});
}

class PageFrame : public StartWorld {
 protected:
  PageFrame() : StartWorld(false) {}
};

TEST_F(PageFrame, KeepsItsProportionsInFullScreen) {
  start();
  waitFor(GameApp::START_SCREEN);
  window.resize({1920, 1080});
  Context::fullscreen(true);
  EXPECT_EQ(stage().viewport.x, 374);
  EXPECT_EQ(stage().viewport.width, 1172);
  ASSERT_EQ(windowStage->count(), 2) << "a bar on each side";
  EXPECT_EQ(windowStage->child(1)->x, 1545);
  EXPECT_EQ(windowStage->child(1)->width(), 375);
  window.resize({900, 1600});
  EXPECT_EQ(stage().viewport.width, 900) << "nothing is cut on an upright screen";
  EXPECT_EQ(stage().viewport.height, 828);
  EXPECT_EQ(stage().viewport.y, 386);
  Context::fullscreen(false);
  EXPECT_EQ(stage().viewport.height, 1600) << "the page's frame is filled";
  EXPECT_EQ(windowStage->count(), 0);
  EXPECT_EQ(stage().stageHeight, 700);
}

TEST_F(PageFrame, LeavesTheMapWhereThePlayerHasScrolledIt) {
  Value passed = Value::list();
  for (int level = 1; level <= 30; ++level) passed.push(level);
  for (const char* list : {"levelNums", "levelStars"}) userData.set(list, passed);
  start();
  waitFor("mapScreen");
  for (int i = 0; i < 3; ++i, seconds(2)) Context::popUpManager().closeAllPanels();
  double atFirst = centre(node("level30")).y;
  hover({400, 400});
  windowStage->wheel(-9);
  seconds(1);
  double scrolled = centre(node("level30")).y;
  EXPECT_LT(scrolled, atFirst - 100);
  window.resize({1000, 700});
  EXPECT_EQ(centre(node("level30")).y, scrolled);
}

}  // namespace
