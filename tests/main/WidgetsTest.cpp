#include "core/ui/TouchSheet.h"
#include "main/DirectApp.h"
#include "tests/support/StartWorld.h"

using namespace platform;

class WidgetsPage : public StartWorld {};

TEST_F(WidgetsPage, TheWidgetsWorkTogether) {
  switches.set("screen", "widgets");
  start([](WindowStage& stage) -> std::shared_ptr<game::GameApp> { return make<game::DirectApp>(stage); });
  waitFor([this] { return root().find("list") != nullptr; });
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
  seconds(0.5);
  press("stayButton");
  EXPECT_FALSE(root().find("stayButton"));
  swipe(500);
  EXPECT_EQ(list.scrollPos().y, 0) << "rests at its end";
}
