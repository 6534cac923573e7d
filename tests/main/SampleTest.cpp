#include "main/Sample.h"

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
