#include "core/ui/TouchSheet.h"

#include "core/ui/Button.h"
#include "platform/display/Box.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

class TouchSheetTest : public World {
 protected:
  static constexpr Rect view{0, 0, 400, 400};

  std::shared_ptr<TouchSheet> open(double width, double height, int tolerance = 0, bool advanced = false) {
    auto content = make<Container>();
    box = content.get();
    box->add(make<Box>(width, height));
    auto sheet = root().add(make<TouchSheet>(content, view, tolerance, 0.5, true, advanced));
    sheet->on(TouchSheet::COMPLETE, {root(), [this] { ++completed; }});
    sheet->on(ScreenEvent::CONTENT_BOUNDS_ADJUSTED,
              {root(), [this](const ScreenEvent& event) { ends.push_back(event.vBoundsCode); }});
    return sheet;
  }
  // Drags in one step, with a last one of its own.
  void swipe(Point from, Point way, Point last) {
    begin(from);
    move(from + way - last);
    frames(1);
    move(from + way);
    end(from + way);
  }
  Point at() const { return {box->x, box->y}; }

  Container* box = nullptr;
  int completed = 0;
  std::vector<int> ends;
};

TEST_F(TouchSheetTest, FollowsTheFingerAndGlidesToRestInBounds) {
  auto sheet = open(400, 2000);
  struct Case {
    Point way, last;
    double at, rest;
  };
  double y = 0;
  for (const Case& c : {Case{{0, -3}, {0, -3}, 0, 0},        // no drag yet
                        {{0, -104}, {0, -4}, -104, -104},    // let go of gently
                        {{0, -50}, {0, -6}, -154, -214},     // thrown: ten times the last step
                        {{0, -80}, {0, -80}, -294, -1094},   //
                        {{0, -90}, {0, -90}, -1184, -1600},  // the end holds
                        {{0, 300}, {0, 4}, -1300, -1300}}) {
    completed = 0;
    swipe({200, 350}, c.way, c.last);
    EXPECT_EQ(at().y, c.at);
    seconds(0.5);
    EXPECT_EQ(at().y, c.rest) << "after " << y;
    EXPECT_EQ(completed, 1);
    y = c.rest;
  }
  begin({200, 200}), move({200, 260}), seconds(0.2), end({200, 260});
  seconds(0.5);
  EXPECT_EQ(at().y, -1240) << "a finger that has rested throws nothing";
  swipe({200, 200}, {0, 80}, {0, 80});
  frames(3);
  double caught = at().y;
  begin({200, 200}), frames(10);
  EXPECT_EQ(at().y, caught) << "a touch holds what glides";
  end({200, 200});
  sheet->enabled(false);
  swipe({200, 200}, {0, 80}, {0, 80});
  sheet->scroll({0, 50});
  EXPECT_EQ(at().y, caught);
  sheet->enabled(true);
  swipe({200, 200}, {0, 80}, {0, 80});
  frames(3);
  sheet->viewport(view);
  seconds(1);
  EXPECT_EQ(at().y, 0) << "placed anew, it doesn't glide on";
  begin({200, 200}), move({200, 100});
  sheet->viewport(view);
  move({200, 90}), end({200, 90});
  EXPECT_EQ(at().y, 0) << "nor jumps back under the finger";
}

TEST_F(TouchSheetTest, SmallOrTolerantContentHasItsPlaces) {
  struct Case {
    Point size;
    int tolerance;
    Point asked, expected;
  };
  for (const Case& c : {Case{{300, 300}, 0, {0, 0}, {100, 100}},  // flush right and at the bottom
                        {{600, 600}, 0, {50, 50}, {0, 0}},
                        {{600, 600}, 0, {-500, -500}, {-200, -200}},
                        {{600, 600}, 20, {50, 50}, {20, 0}},  // its top never comes below the sheet's
                        {{600, 600}, 20, {-500, -500}, {-220, -220}}}) {
    auto sheet = open(c.size.x, c.size.y, c.tolerance);
    sheet->scroll(c.asked);
    EXPECT_EQ(at(), c.expected) << c.size.x << " " << c.tolerance << " " << c.asked.x;
    sheet->dispose();
  }
}

TEST_F(TouchSheetTest, TellsItsEnds) {
  auto sheet = open(400, 1000, 0, true);
  sheet->topBoundaryPoint = {0, -300};
  sheet->scroll({0, 100});
  EXPECT_EQ(ends, std::vector{1});
  EXPECT_EQ(at().y, 0);
  EXPECT_FALSE(sheet->enabled());
  sheet->enabled(true);
  sheet->scroll({0, -900}, true);
  seconds(0.4);
  EXPECT_EQ(ends, (std::vector{1, -1}));
  EXPECT_EQ(at().y, -600);
  sheet->enabled(true);
  sheet->lockZoom(true);
  sheet->autoZoom({200, 500});
  EXPECT_EQ(at().y, -300);
  sheet->autoZoom({200, 0});
  EXPECT_EQ(at().y, 0);
  EXPECT_EQ(ends.size(), 2u) << "this meets no ends";
  swipe({200, 100}, {0, 80}, {0, 80});
  EXPECT_EQ(ends, (std::vector{1, -1, 1}));
  EXPECT_TRUE(sheet->enabled()) << "letting go doesn't disable it";
  EXPECT_EQ(sheet->scrollPos().y, 0);
}

TEST_F(TouchSheetTest, ZoomsRoundTheFingersAndTheMouse) {
  auto sheet = open(800, 1600);
  sheet->zoomOutAndReset();
  EXPECT_EQ(box->scaleX, 0.5);
  auto pinch = [&] {
    begin({150, 200}, 0), begin({250, 200}, 1);
    for (int i = 1; i < 30; ++i) move({150.0 - i * 5, 200}, 0), move({250.0 + i * 5, 200}, 1);
    end({5, 200}, 0);
  };
  pinch();
  EXPECT_GT(box->scaleX, 0.55);
  EXPECT_EQ(box->scaleX, box->scaleY);
  Point before = at();
  move({395, 210}, 1);
  EXPECT_EQ(at(), before) << "the finger that stays starts anew";
  end({395, 210}, 1);
  for (int i = 0; i < 20; ++i) pinch(), end({395, 200}, 1), seconds(0.5);
  EXPECT_EQ(box->scaleX, 1.5) << "the tolerance beyond 1";
  sheet->scroll({-300, -300});
  hover({100, 100});
  Point under = box->fromStage({100, 100});
  windowStage->wheel(-10);
  EXPECT_EQ(box->scaleX, 1.35);
  EXPECT_NEAR(box->fromStage({100, 100}).x, under.x, 1);
  hover({600, 600});
  windowStage->wheel(-10);
  EXPECT_EQ(box->scaleX, 1.35) << "the mouse is elsewhere";
  sheet->lockZoom(true);
  hover({100, 100});
  windowStage->wheel(-10);
  pinch();
  EXPECT_EQ(box->scaleX, 1.35);
}

TEST_F(TouchSheetTest, ButtonsInItArePressedOrDragged) {
  open(400, 2000);
  auto button =
      box->add(Button::createButton(Region(renderer.texture(80, 80, Texture::Kind::colour, nullptr))));
  button->y = 100;
  int pressed = 0;
  button->action = {root(), [&] { ++pressed; }};
  swipe({40, 140}, {0, 10}, {0, 0});
  EXPECT_EQ(pressed, 1) << "no finger is quite still";
  seconds(1);
  swipe({40, 140}, {0, -60}, {0, 0});
  EXPECT_EQ(pressed, 1);
  EXPECT_EQ(button->currentState(), Button::UP_STATE);
}

}  // namespace
