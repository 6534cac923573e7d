#include "core/utils/AlignUtil.h"

#include "platform/display/Box.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

class AlignTest : public World {
 protected:
  AlignTest() { AlignUtil::ROUND_COORDINATES = false; }

  // A thing whose picture starts away from its origin, by (dx, dy).
  std::shared_ptr<Container> thing(double width, double height, double dx = 0, double dy = 0) {
    auto made = make<Container>();
    auto box = made->add(make<Box>(width, height));
    box->x = dx, box->y = dy;
    return made;
  }
};
using P = Point;
P at(const Node& node) { return {node.x, node.y}; }

TEST_F(AlignTest, AlignsWhatCanBeSeen) {
  const Rect source{10, 20, 100, 50};
  auto target = thing(20, 10, -5, 2);
  struct Case {
    std::string_view type;
    P expected;
  };
  for (auto [type, expected] : {Case{"alignLeft-alignTop", {15, 18}},
                                {"alignCenter-alignMiddle", {55, 38}},
                                {"alignRight-alignBottom", {95, 58}},
                                {"alignRight", {95, 7}},
                                {"alignMiddle", {7, 38}},
                                {"alignNone", {7, 7}},
                                {"alignTop-alignLeft", {7, 7}},
                                {"", {7, 7}}}) {
    target->x = target->y = 7;
    AlignUtil::align(source, *target, type);
    EXPECT_EQ(at(*target), expected) << type;
  }
  target->pivotX = 100;
  target->scaleX = 2;
  AlignUtil::leftTop(source, *target, {1, 2});
  EXPECT_EQ(target->boundsInParent(), (Rect{11, 22, 40, 10}));

  Rect moved{7, 7, 20, 10};
  AlignUtil::centerBottom(source, moved, {1, 0});
  EXPECT_EQ(moved, (Rect{51, 60, 20, 10}));

  auto odd = thing(25, 10);
  AlignUtil::center(Rect{0, 0, 100, 0}, *odd);
  EXPECT_EQ(odd->x, 37.5);
  AlignUtil::ROUND_COORDINATES = true;
  AlignUtil::center(Rect{0, 0, 100, 0}, *odd);
  EXPECT_EQ(odd->x, 38);
}

TEST_F(AlignTest, AlignsThemAmongThemselves) {
  std::vector<std::shared_ptr<Node>> row{thing(10, 10), thing(30, 10), thing(20, 10)};
  auto places = [&](std::string_view type) {
    row[0]->x = 5, row[1]->x = 0, row[2]->x = 40;
    AlignUtil::multiAlign(row, type);
    return std::vector<double>{row[0]->x, row[1]->x, row[2]->x};
  };
  using Places = std::vector<double>;
  EXPECT_EQ(places("alignLeft"), (Places{0, 0, 0}));
  EXPECT_EQ(places("alignRight"), (Places{50, 30, 40}));
  EXPECT_EQ(places("alignCenter"), (Places{20, 10, 15}));
  EXPECT_EQ(places("alignCenter-alignTop"), (Places{5, 0, 40}));
  AlignUtil::multiAlign({}, "alignLeft");
}

TEST_F(AlignTest, FitsIntoBoxes) {
  const Rect box{0, 0, 100, 50};
  struct Case {
    double width, height;
    bool shrinkOnly, invert;
    double scale;
  };
  for (auto [width, height, shrinkOnly, invert, scale] : {Case{200, 50, true, false, 0.5},
                                                          {20, 20, true, false, 1},
                                                          {20, 20, false, false, 2.5},
                                                          {20, 20, false, true, 5},
                                                          {0, 0, false, false, 1}}) {
    auto target = thing(width, height);
    target->scaleX = 7, target->rotation = 1;
    AlignUtil::fit(box, *target, shrinkOnly, 1, invert);
    EXPECT_EQ(target->scaleX, scale) << width;
    EXPECT_EQ(at(*target), (P{50 - width * scale / 2, 25 - height * scale / 2})) << width;
  }
  auto hero = thing(60, 40, -20, -10);  // whose face is 10 by 10
  hero->pivotX = 3;
  Rect face{0, 0, 10, 10};
  AlignUtil::fitRect(box, *hero, face);
  EXPECT_EQ(face, (Rect{25, 0, 50, 50}));
  EXPECT_EQ(hero->boundsInParent(), (Rect{25, 0, 300, 200}));

  auto shown = thing(40, 20);
  AlignUtil::fit(Rect{0, 0, 0, 0}, *shown);
  EXPECT_EQ(shown->scaleX, 1) << "no size, no change";
}

TEST_F(AlignTest, MirrorsThingsInPlace) {
  auto arrow = thing(40, 20, 5, 0);
  arrow->x = 100, arrow->pivotX = 10;
  const Rect place = arrow->boundsInParent();
  for (auto way : {AlignUtil::FLIP_HORIZONTAL, AlignUtil::FLIP_HORIZONTAL, AlignUtil::FLIP_VERTICAL}) {
    AlignUtil::flip(*arrow, way);
    EXPECT_EQ(arrow->boundsInParent(), place);
  }
  EXPECT_EQ(P(arrow->scaleX, arrow->scaleY), P(1, -1));
}

TEST_F(AlignTest, KeepsThingsOnTheStage) {
  auto parent = root().add(make<Container>());
  parent->x = 100;
  auto target = parent->add(thing(50, 20));
  target->x = AlignUtil::STAGE_WIDTH - 100 - 20;
  EXPECT_EQ(AlignUtil::keepOnScreen(*target, {10, 10}), (P{-40, 0}));
  target->x = -130;
  EXPECT_EQ(AlignUtil::keepOnScreen(*target, {10, 10}), (P{40, 0}));
  EXPECT_EQ(target->x, -90);

  auto tip = root().add(thing(200, 100));
  struct Case {
    Rect source;
    std::string_view side;
    P at;
  };
  for (auto [source, side, expected] : {Case{{300, 300, 50, 50}, "alignLeft", {95, 275}},
                                        {{0, 300, 50, 50}, "alignRight", {55, 275}},
                                        {{100, 300, 500, 50}, "alignTop", {250, 200}},
                                        {{100, 50, 500, 50}, "alignBottom", {250, 100}},
                                        {{100, 50, 500, 600}, "alignCenter-alignMiddle", {255, 300}}}) {
    EXPECT_EQ(AlignUtil::placeAround(source, *tip, {5, 0}), side);
    if (side == "alignTop" || side == "alignBottom") expected.x += 5;
    EXPECT_EQ(at(*tip), expected) << side;
  }
}

TEST_F(AlignTest, FliesAlongACurve) {
  auto coin = root().add(thing(10, 10));
  int landed = 0;
  coin->visible(false);
  AlignUtil::flyPath(
      *coin, {300, 0},
      {.scale = 0.5, .delay = 0.5, .ballistic = true, .onComplete = {root(), [&] { ++landed; }}});
  seconds(0.4);
  EXPECT_FALSE(coin->visible());
  double lowest = 0, highest = 0;
  for (int i = 0; i < 125; ++i)
    frames(1), lowest = std::max(lowest, coin->y), highest = std::min(highest, coin->y);
  EXPECT_TRUE(coin->visible());
  EXPECT_EQ(landed, 0) << "two seconds and the delay";
  seconds(0.2);
  EXPECT_EQ(landed, 1);
  EXPECT_EQ(at(*coin), (P{300, 0}));
  EXPECT_EQ(coin->scaleX, 0.5);
  EXPECT_LT(lowest, 10);

  AlignUtil::flyPath(*coin, {0, 0}, {.scale = 2, .duration = 1, .points = {{100, 80}}, .from = true});
  EXPECT_EQ(at(*coin), (P{0, 0}));
  EXPECT_EQ(coin->scaleX, 2);
  double nearest = 1000;
  for (int i = 0; i < 61; ++i) frames(1), nearest = std::min(nearest, (at(*coin) - P{100, 80}).length());
  EXPECT_LT(nearest, 6) << "through the point";
  EXPECT_EQ(at(*coin), (P{300, 0}));
  EXPECT_EQ(coin->scaleX, 0.5);

  AlignUtil::flyBalisticPath(*coin, {300, 100}, {.duration = 1});
  double rightmost = 0;
  for (int i = 0; i < 61; ++i) frames(1), rightmost = std::max(rightmost, coin->x);
  EXPECT_NEAR(rightmost, 330, 1) << "on the left of the way";
  EXPECT_EQ(coin->scaleX, 0);
}

TEST_F(AlignTest, CentresPivotsAndConvertsPoints) {
  auto target = root().add(thing(50, 20));
  target->x = 10, target->pivotX = 2.7;
  AlignUtil::pivotCenter(*target);
  EXPECT_EQ(target->pivotX, 25);
  EXPECT_EQ(target->x, 33) << "the old pivot counts without its fraction";
  auto other = root().add(thing(1, 1));
  other->x = 5, other->scaleX = 2;
  EXPECT_EQ(AlignUtil::localToLocal(target.get(), other.get(), {25, 10}), (P{14, 10}));
  EXPECT_EQ(AlignUtil::localToLocal(target.get(), nullptr, {25, 10}), P());
}

}  // namespace
