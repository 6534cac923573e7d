#include "core/utils/DisplayUtil.h"

#include <numbers>

#include "platform/display/Box.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

class DisplayUtilTest : public World {};

TEST_F(DisplayUtilTest, CallsTouchActions) {
  auto box = root().add(make<Box>(100, 100));
  std::string heard;
  auto note = [&](const char* what) { return Call<>(root(), [&heard, what] { heard += what; }); };
  DisplayUtil::addTouchAction(*box, {.onPress = note("old ")});
  DisplayUtil::addTouchAction(*box,
                              {note("press "), note("release "), note("move "), note("over "), note("out ")});
  hover({50, 50});
  hover({51, 50});
  drag({50, 50}, {60, 50}, 1);
  end({60, 50});
  hover({300, 300});
  hover({50, 50});
  EXPECT_EQ(heard, "over press move release out over ");
  EXPECT_TRUE(box->handCursor);

  DisplayUtil::addTouchAction(*box, {.onPress = note("also ")}, true, false);
  heard.clear();
  begin({50, 50});
  EXPECT_EQ(heard, "press also ");
  end({50, 50});
  DisplayUtil::clearTouchActions(*box);
  heard.clear();
  press({50, 50});
  EXPECT_EQ(heard, "");
  EXPECT_FALSE(box->handCursor);
}

TEST_F(DisplayUtilTest, EndsWhatItPlays) {
  auto node = [&] { return root().add(make<Box>(100, 50)); };
  auto faded = node(), hidden = node(), shrunk = node(), gone = node();
  int ended = 0;
  Region picture(renderer.texture(10, 10, Texture::Kind::colour, nullptr));
  auto clip = root().add(make<MovieClip>(std::vector<Region>{picture, picture, picture}, 30));
  DisplayUtil::playAndDispose(*clip, {root(), [&] { ++ended; }}, 1);
  DisplayUtil::fade(*faded);
  DisplayUtil::fade(*hidden, 0.3, false);
  DisplayUtil::shrink(*shrunk, 0.3, false);
  DisplayUtil::shrink(*gone);
  frames(3);
  EXPECT_EQ(ended, 0);
  frames(2);
  EXPECT_EQ(ended, 1) << "two of the three frames are shown";
  EXPECT_TRUE(clip->disposed());
  EXPECT_GT(shrunk->scaleX, 1) << "it swells at first";
  seconds(0.4);
  EXPECT_TRUE(faded->disposed() && gone->disposed());
  EXPECT_TRUE(!hidden->visible() && hidden->alpha == 1);
  EXPECT_TRUE(!shrunk->visible() && shrunk->scaleX == 0);
  EXPECT_EQ(shrunk->x, 50);
}

TEST_F(DisplayUtilTest, Jiggles) {
  auto box = root().add(make<Box>(100, 50));
  box->rotation = 1;
  DisplayUtil::jiggle(*box, 2, 1, 1, 0.5);
  const double rest = box->y;
  double highest = rest, least = 1;
  int hops = 0;
  for (int i = 0; i < 180; ++i) {
    double before = box->y;
    frames(1);
    if (before == rest && box->y < rest) ++hops;
    highest = std::min(highest, box->y), least = std::min(least, box->rotation);
  }
  EXPECT_EQ(hops, 2);
  EXPECT_NEAR(highest, rest - 10, 0.1);
  EXPECT_NEAR(least, -std::numbers::pi / 12, 0.01) << "whatever its own rotation";
  EXPECT_EQ(Point(box->y, box->rotation), Point(rest, 1));
}

TEST_F(DisplayUtilTest, CutsPies) {
  auto shape = make<Shape>();
  constexpr double top = -std::numbers::pi / 2;
  auto covers = [&](double part, Point p) {
    DisplayUtil::drawPieMask(*shape, part, 50, {}, top, 12);
    return shape->covers(p);
  };
  EXPECT_FALSE(covers(0, {1, -20}));
  EXPECT_TRUE(covers(0.3, {45, 5}));
  EXPECT_FALSE(covers(0.3, {-5, 45}));
  EXPECT_FALSE(covers(0.3, {-5, -45}));
  EXPECT_TRUE(covers(1, {-35, -35}));
  DisplayUtil::drawPieMask(*shape, 1, 50, {}, 0, 2);
  EXPECT_NEAR(shape->bounds(nullptr).width, 150, 1e-9) << "a triangle round the circle";
}

TEST_F(DisplayUtilTest, ShowsArrowsThatBob) {
  Region tall(renderer.texture(20, 60, Texture::Kind::colour, nullptr));
  auto arrow = root().add(DisplayUtil::showArrow(tall, {100, 100}, std::numbers::pi / 2));
  EXPECT_EQ(arrow->pivotY, 60);
  seconds(0.3);
  EXPECT_NEAR(arrow->x, 120, 1);
  EXPECT_NEAR(arrow->y, 100, 1e-6);
  seconds(0.3);
  EXPECT_NEAR(arrow->x, 100, 1);
}

TEST_F(DisplayUtilTest, KnowsTheDevice) {
  struct Case {
    const char* system;
    std::string_view platform;
  };
  for (auto [system, platform] :
       {Case{"", "OtherOS"}, {"iPhone OS 15.1", "iOS"}, {"Linux 5.4.0", "Android"}}) {
    machine().device.system = system;
    EXPECT_EQ(DisplayUtil::getPlatform(), platform);
    EXPECT_EQ(DisplayUtil::getPlatform(false), "FB");
  }
  EXPECT_EQ(DisplayUtil::getMobileDeviceType(3 * 96, 4 * 96), "phone");
  EXPECT_EQ(DisplayUtil::getMobileDeviceType(3.6 * 96, 4.8 * 96), "tablet") << "just 6 inches";
}

}  // namespace
