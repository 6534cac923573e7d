#include "main/Sample.h"

#include "core/ui/TouchSheet.h"
#include "tests/support/World.h"

using namespace platform;

class SampleTest : public World {};

TEST_F(SampleTest, ThePanelSlidesInAndItsButtonCounts) {
  root().add(make<game::Sample>(*windowStage));
  seconds(0.3);
  double high = centre(node("playButton")).y;
  seconds(2);
  double low = centre(node("playButton")).y;
  EXPECT_GT(low, high + 100);
  EXPECT_LT(low, stage().stageHeight);

  auto& counter = dynamic_cast<TextField&>(node("counter"));
  press("playButton");
  press("playButton");
  EXPECT_EQ(counter.text(), "Pressed: 2");
  begin(centre(node("playButton")));
  end({5, 5});
  EXPECT_EQ(counter.text(), "Pressed: 2") << "released elsewhere";
}

TEST_F(SampleTest, TheWidgetsWorkTogether) {
  auto window = make<WindowStage>(Value::map({{"screen", "widgets"}}));
  root().add(make<game::Sample>(*window));
  seconds(1);
  auto& list = dynamic_cast<core::TouchSheet&>(node("list"));
  auto swipe = [&](double way) {
    Point at = centre(list);
    drag(at, at + Point{0, way}, 5);
    end(at + Point{0, way});
    seconds(1);
  };
  swipe(-200);
  double thrown = list.contents().y;
  EXPECT_LT(thrown, -300) << "glides on";
  press("alertButton");
  press("moreButton");
  swipe(-200);
  press("alertButton");
  EXPECT_EQ(list.contents().y, thrown) << "the alerts keep touches off the page";
  press("stayButton");
  EXPECT_TRUE(root().find("stayButton")) << "one is left";
  press("stayButton");
  EXPECT_FALSE(root().find("stayButton"));
  swipe(500);
  EXPECT_EQ(list.scrollPos().y, 0) << "rests at its end";
}
