#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "tests/support/Heard.h"
#include "tests/support/StartWorld.h"
#include "view/map/StoryScreen.h"

using namespace game;
using namespace platform;

using StoryTest = StartWorld;

TEST_F(StoryTest, PagesAreTurnedByButtonsAndBySwiping) {
  start();
  waitFor([this] { return root().find("startGameButton") != nullptr; });
  Context::root().send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::STORY_SCREEN});
  waitFor(GameApp::STORY_SCREEN);
  waitFor([this] { return root().find("nextButton") != nullptr; });
  seconds(2);
  auto& story = dynamic_cast<StoryScreen&>(*node("nextButton").parent());
  auto swipe = [this](double way) {
    drag({384, 400}, {384 + way, 400});
    end({384 + way, 400});
    seconds(0.6);
  };
  struct {
    double way;
    int page;
  } swipes[] = {{150, 1}, {-80, 1}, {-150, 2}, {-150, 3}, {-150, 4}, {-150, 4}, {150, 3}};
  for (auto [way, page] : swipes) {
    swipe(way);
    EXPECT_EQ(story.currentPage(), page) << way;
  }
  press("nextButton");
  EXPECT_EQ(story.currentPage(), 4);
  EXPECT_FALSE(node("nextButton").visible());
  auto next = Heard<core::ScreenEvent>::on(core::ScreenEvent::CHANGE_SCREEN);
  press("closeButton");
  EXPECT_EQ(next->last.screenName, GameApp::MAP_SCREEN);
}
