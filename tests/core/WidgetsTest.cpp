#include "core/ui/CircularProgress.h"
#include "core/ui/Group.h"
#include "core/ui/LinearProgress.h"
#include "core/ui/TweenedTextField.h"
#include "platform/display/Box.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

class WidgetsTest : public World {
 protected:
  Region picture(int width, int height) {
    return Region(renderer.texture(width, height, Texture::Kind::colour, nullptr));
  }
};

std::vector<Point> places(const Container& group) {
  std::vector<Point> places;
  for (auto& child : group.children()) places.push_back({child->x, child->y});
  return places;
}
using Places = std::vector<Point>;

TEST_F(WidgetsTest, GroupsPlaceTheirChildrenAnewAtEachChange) {
  auto aligned = root().add(make<Group>(Group::HORIZONTAL_LAYOUT, 10, AlignUtil::ALIGN_BOTTOM));
  auto row = root().add(make<Group>(Group::HORIZONTAL_LAYOUT, 10));
  for (int size : {30, 40, 50}) aligned->add(make<Box>(size, size)), row->add(make<Box>(size, size));
  EXPECT_EQ(places(*aligned), (Places{{0, 20}, {40, 10}, {90, 0}}));
  EXPECT_EQ(places(*row), (Places{{0, 0}, {40, 0}, {90, 0}}));
  row->standardWidth(60);
  EXPECT_EQ(row->child(2)->x, 140);
  row->child(1)->dispose();
  EXPECT_EQ(row->child(1)->x, 70);
  row->standardWidth(0);
  row->verticalGap(0);
  row->layout(Group::VERTICAL_LAYOUT);
  EXPECT_EQ(places(*row), (Places{{0, 0}, {0, 30}})) << "nothing is left of the old layout";
  row->child(0)->scaleY = 2;
  row->invalidate();
  frames(1);
  EXPECT_EQ(row->child(1)->y, 60);

  auto grid = root().add(make<Group>(Group::TILE_LAYOUT, 5));
  for (int i = 0; i < 7; ++i) grid->add(make<Box>(i == 3 ? 20 : 15, 10));
  EXPECT_EQ(grid->child(4)->x, 25);
  EXPECT_EQ(grid->child(4)->y, 15);
  EXPECT_EQ(grid->child(6)->y, 30);
  grid->requestedRows(2);
  EXPECT_EQ(grid->child(4)->x, 50);
  EXPECT_EQ(grid->child(4)->y, 0);
  grid->requestedRows(0);
  EXPECT_EQ(grid->child(6)->y, 90);
}

TEST_F(WidgetsTest, MetersCropTheirPicture) {
  struct Case {
    LinearProgress::Axis axis;
    bool inverted;
    Rect seen, shown;
  };
  using L = LinearProgress;
  for (const Case& c : {Case{L::HORIZONTAL_SCALE, false, {5, 3, 20, 40}, {0, 0, 0.25, 1}},
                        {L::HORIZONTAL_SCALE, true, {65, 3, 20, 40}, {0.75, 0, 0.25, 1}},
                        {L::VERTICAL_SCALE, false, {5, 33, 80, 10}, {0, 0.75, 1, 0.25}},
                        {L::VERTICAL_SCALE, true, {5, 3, 80, 10}, {0, 0, 1, 0.25}}}) {
    auto bar = root().add(make<L>(picture(90, 46), picture(80, 40), Point{5, 3}, true, c.axis, c.inverted));
    EXPECT_EQ(bar->value(), 0);
    EXPECT_EQ(bar->meter().bounds(bar.get()).width * bar->meter().bounds(bar.get()).height, 0);
    bar->setLimits(0, 8, 2);
    EXPECT_EQ(bar->meter().bounds(bar.get()), c.seen);
    EXPECT_EQ(bar->meter().shown, c.shown);
    bar->x = 100;
    Point end = bar->getValuePosition(8), expected{c.inverted ? 105.0 : 185.0, c.inverted ? 43.0 : 3.0};
    EXPECT_EQ(c.axis == L::HORIZONTAL_SCALE ? end.x : end.y,
              c.axis == L::HORIZONTAL_SCALE ? expected.x : expected.y);
    EXPECT_EQ(bar->value(), 2);
  }
}

TEST_F(WidgetsTest, MetersTweenAndClamp) {
  auto bar = root().add(make<LinearProgress>(picture(10, 10), picture(10, 10), Point(), true));
  int steps = 0;
  bar->tweenUpdate = {root(), [&] { ++steps; }};
  bar->setLimits(0, 10);
  bar->value(15);
  seconds(0.3);
  EXPECT_GT(bar->value(), 0);
  EXPECT_LT(bar->value(), 10);
  seconds(0.5);
  EXPECT_EQ(bar->value(), 10);
  EXPECT_EQ(steps, 42);
  bar->value(0);
  bar->initialValue(4);
  seconds(2);
  EXPECT_EQ(bar->value(), 4) << "what was under way is over";
}

TEST_F(WidgetsTest, PiesGrowClockwiseFromTheTop) {
  auto seen = [&](bool inverted, double value) {
    auto pie = root().add(make<CircularProgress>(picture(100, 100), inverted));
    pie->value(value);
    std::string quarters;
    for (Point p : {Point{90, 10}, {90, 90}, {10, 90}, {10, 10}})
      quarters += stage().hit(p) == &pie->meter() ? 'x' : '.';
    draw();
    EXPECT_EQ(renderer.quads.empty(), quarters == "....");
    pie->dispose();
    return quarters;
  };
  EXPECT_EQ(seen(false, 0), "....");
  EXPECT_EQ(seen(false, 0.5), "xx..");
  EXPECT_EQ(seen(false, 1), "xxxx");
  EXPECT_EQ(seen(true, 0.25), ".xxx");
  EXPECT_EQ(seen(true, 1), "....");
}

TEST_F(WidgetsTest, NumbersCountToTheirNewValue) {
  auto field = root().add(make<TextField>(100, 20));
  int ends = 0;
  auto count = make<TweenedTextField>(field, TweenedTextField::VARIABLE_DELAY, 0.1, nullptr,
                                      Call<>(root(), [&] { ++ends; }));
  count->text(10);
  seconds(0.55);
  EXPECT_EQ(field->text(), "5");
  count->text(count->text() - 5);
  seconds(0.45);
  EXPECT_EQ(field->text(), "0") << "cut, not rounded";
  EXPECT_EQ(ends, 0) << "the first count was replaced";
  seconds(0.1);
  EXPECT_EQ(ends, 1);
  count->text(0);
  EXPECT_EQ(ends, 2) << "there already";
  count->text(100);
  seconds(0.5);
  count->clear();
  seconds(1);
  EXPECT_EQ(field->text(), "");
  count->text(100);
  field->dispose();
  seconds(1);
  EXPECT_EQ(field->text(), "") << "ends with its field";
}

}  // namespace
