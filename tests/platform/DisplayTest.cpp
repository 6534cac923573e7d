#include <numbers>

#include "platform/display/Box.h"
#include "platform/display/Image.h"
#include "platform/display/Shape.h"
#include "platform/display/Sliced.h"
#include "platform/display/TextField.h"
#include "tests/support/World.h"

using namespace platform;

namespace {

struct Ear : Owner {
  std::string heard;
  void onTouch(const TouchEvent& event, const Signal& signal) {
    auto& node = *static_cast<Node*>(signal.currentTarget);
    const Touch* touch = event.on(node);
    heard += node.name + (touch ? "hbme"[int(touch->phase)] : '-');
  }
  void onStage(const Signal& signal) { heard += signal.type == Node::ADDED_TO_STAGE.name ? "+" : "-"; }
};

bool near(const Rect& a, const Rect& b) {
  return std::fabs(a.x - b.x) + std::fabs(a.y - b.y) + std::fabs(a.width - b.width) +
             std::fabs(a.height - b.height) <
         1e-6;
}

}  // namespace

using Display = World;

TEST_F(Display, SizesAreOfTheBoundsAndWritingThemScales) {
  auto group = root().add(make<Container>());
  auto box = group->add(make<Box>(100, 50));
  box->x = -20, group->x = 300, group->scaleX = -2;
  EXPECT_TRUE(near(group->bounds(&stage()), {300 - 160, 0, 200, 50}));
  group->width(50);
  EXPECT_EQ(group->scaleX, -0.5) << "stays mirrored";
  box->rotation = std::numbers::pi / 2;
  EXPECT_NEAR(box->width(), 50, 1e-9);
  auto empty = root().add(make<Container>());
  empty->width(30);
  EXPECT_EQ(empty->scaleX, 1);
  auto image = root().add(make<Image>());
  image->height(0);
  EXPECT_EQ(image->width(), 0);
  image->region(Region(renderer.texture(20, 10, Texture::Kind::colour, nullptr)));
  image->width(40);
  image->region(Region(renderer.texture(99, 99, Texture::Kind::colour, nullptr)));
  EXPECT_EQ(image->width(), 40) << "a new picture keeps the size";

  Matrix mirrored = box->matrix();
  mirrored.a = -mirrored.a, mirrored.c = 7;
  Node& other = *root().add(make<Box>(1, 1));
  other.pivotX = 3;
  other.matrix(mirrored);
  Matrix back = other.matrix();
  EXPECT_NEAR(back.a - mirrored.a + back.b - mirrored.b + back.c - mirrored.c + back.d - mirrored.d +
                  back.tx - mirrored.tx,
              0, 1e-6);
}

TEST_F(Display, ChildrenMoveBetweenParentsAndHearOfTheStage) {
  auto ear = make<Ear>();
  auto a = make<Container>(), b = make<Container>();
  auto box = a->add(make<Box>(1, 1)), other = a->add(make<Box>(1, 1));
  box->on<&Ear::onStage>(Node::ADDED_TO_STAGE, *ear);
  box->on<&Ear::onStage>(Node::REMOVED_FROM_STAGE, *ear);
  a->add(box);
  EXPECT_EQ(a->indexOf(*box), 1) << "held already: moves to the top";
  root().add(a);
  b->add(box);
  EXPECT_EQ(a->count(), 1);
  root().add(b);
  b->dispose();
  EXPECT_EQ(ear->heard, "+-+-") << "once, before its listeners go";
  EXPECT_TRUE(box->disposed());
  EXPECT_EQ(root().count(), 1);
}

TEST_F(Display, TouchesBelongToWhereTheyBeganAndLeavingIsHeard) {
  auto ear = make<Ear>();
  auto named = [&](Node& node, const char* name) {
    node.name = name;
    node.on<&Ear::onTouch>(TouchEvent::TOUCH, *ear);
  };
  auto group = root().add(make<Container>());
  auto under = group->add(make<Box>(100, 100)), top = group->add(make<Box>(50, 50));
  named(*group, "g"), named(*under, "u"), named(*top, "t");
  top->alpha = 0;
  begin({10, 10}), move({500, 500}), end({500, 500});
  EXPECT_EQ(ear->heard, "tbgbtmgmtege");
  ear->heard.clear();
  hover({10, 10}), hover({80, 80}), hover({500, 500});
  EXPECT_EQ(ear->heard,
            "thgh"
            "uhght-"
            "u-g-");
  ear->heard.clear();
  top->touchable = false;
  begin({10, 10});
  EXPECT_EQ(ear->heard, "ubgb") << "falls to what lies below";
  under->dispose();
  move({20, 10}), end({20, 10});
  EXPECT_EQ(ear->heard, "ubgbgmge") << "its holder has the touch of one that is gone";
}

TEST_F(Display, FingersComeTogetherAndTheWindowShowsWhatCanBePressed) {
  struct Hand : Window {
    bool hand = false;
    void handPointer(bool on) override { hand = on; }
  } shown;
  machine().window = &shown;
  auto box = root().add(make<Box>(100, 100));
  box->handCursor = true;
  hover({10, 10});
  EXPECT_TRUE(shown.hand);
  hover({200, 10});
  EXPECT_FALSE(shown.hand);
  machine().window = &window;

  std::vector<Touch> touches;
  box->on(TouchEvent::TOUCH, {*box, [&](const TouchEvent& event) { touches = event.touches; }});
  begin({10, 10}), begin({50, 10}, 1), move({60, 10}, 1);
  ASSERT_EQ(touches.size(), 2u);
  EXPECT_EQ((touches[1].at - touches[0].at).length(), 50);
  EXPECT_EQ((touches[1].before - touches[0].before).length(), 40);
  stage().severalFingers = false;
  touches.clear();
  move({70, 10}, 1);
  EXPECT_TRUE(touches.empty());
}

TEST_F(Display, SleepsWithTheProgramAndWakesWithIt) {
  auto owner = make<Ear>();
  auto say = [&](const char* what) {
    return Call<>(*owner, [&owner = *owner, what] { owner.heard += what; });
  };
  windowStage->whenActive(say("now "));
  windowStage->deactivated();
  engine->stop(true);
  windowStage->whenActive(say("awake "));
  machine().clock.after(1, say("timer "));
  machine().tweens.after(1, say("tween "));
  machine().device.manufacturer = "Apple";
  seconds(2);
  EXPECT_EQ(owner->heard, "now ");
  machine().device.manufacturer = "";
  seconds(2);
  EXPECT_EQ(owner->heard, "now timer ") << "timers stand on these phones only";
  engine->start();
  windowStage->activated();
  seconds(2);
  EXPECT_EQ(owner->heard, "now timer awake tween ");
  root().add(make<Box>(10, 10));
  draw();
  EXPECT_EQ(renderer.quads.size(), 1u);
}

TEST_F(Display, ClipsAndMasksCutWhatIsDrawnAndTouched) {
  auto group = root().add(make<Container>());
  auto box = group->add(make<Box>(100, 100));
  auto drawnArea = [&] {
    draw();
    double area = 0;
    for (const Quad& q : renderer.quads)
      area += std::fabs(double(q.ax) * q.by - double(q.ay) * q.bx) * (q.flags & Quad::triangle ? 0.5 : 1);
    return area;
  };
  group->clip = Rect{50, 50, 100, 100};
  EXPECT_NEAR(drawnArea(), 2500, 0.01);
  EXPECT_TRUE(near(group->bounds(&root()), {50, 50, 50, 50}));
  EXPECT_EQ(stage().hit({10, 10}), &root());
  EXPECT_EQ(stage().hit({60, 60}), box.get());
  group->clip.reset();
  auto wedge = make<Shape>();  // not convex, and mirrored by its own scale
  wedge->moveTo({0, 0});
  for (Point p : {Point{50, 0}, {50, 50}, {25, 25}, {0, 50}}) wedge->lineTo(p);
  wedge->x = 100, wedge->scaleX = -1;
  box->mask = wedge;
  EXPECT_NEAR(drawnArea(), 50 * 50 * 0.75, 0.01);
  EXPECT_EQ(stage().hit({75, 45}), &root()) << "in the notch";
  EXPECT_EQ(stage().hit({55, 10}), box.get());
  box->rotation = 0.3;
  EXPECT_NEAR(drawnArea(), 50 * 50 * 0.75, 0.01);
}

TEST_F(Display, TextsKnowTheirSizeAtOnceAndShrinkOnlyWhenTheyMust) {
  auto field = root().add(make<TextField>(100, 24, "one two", TextFormat{.font = "unknown", .size = 20}));
  EXPECT_EQ(field->pen(), 15 + 70);
  field->text("one two three four");
  EXPECT_LT(field->shownSize(), 14);
  field->fit(TextField::Fit::down);
  EXPECT_EQ(field->lines(), 2);
  EXPECT_EQ(field->height(), 48);
  field->fit(TextField::Fit::both);
  EXPECT_EQ(field->width(), 180);
  field->scaleX = 2;
  field->fit(TextField::Fit::box);
  field->width(100);
  EXPECT_EQ(field->scaleX, 2) << "changes its box";
  EXPECT_EQ(field->width(), 100);
}

TEST_F(Display, EveryPictureKeepsItsOwnFilter) {
  auto group = root().add(make<Container>());
  auto filtered = [](float red) {
    auto filter = std::make_shared<ColourFilter>();
    filter->matrix[0] = red;
    return filter;
  };
  group->filter = filtered(0.5);
  for (int i = 0; i < 600; ++i) {
    auto box = group->add(make<Box>(10, 10));
    if (i % 2) box->filter = filtered(float(i));
  }
  draw();
  ASSERT_EQ(renderer.quads.size(), 600u);
  for (const Batch& batch : renderer.batches)
    for (uint32_t i = batch.first; i < batch.first + batch.count; ++i) {
      const Style& style = renderer.styles[batch.styles * stylesPerBatch + renderer.quads[i].style];
      EXPECT_EQ(style.matrix[0], i % 2 ? float(i) / 2 : 0.5f);
    }
  EXPECT_LT(renderer.batches.size(), 300u);
}

TEST_F(Display, SlicesKeepTheirCorners) {
  auto slice = root().add(make<NineSlice>(Region(renderer.texture(30, 30, Texture::Kind::colour, nullptr)),
                                          Rect{10, 10, 10, 10}));
  slice->width(100), slice->height(15);
  draw();
  ASSERT_EQ(renderer.quads.size(), 6u) << "no room for the middle row";
  EXPECT_EQ(renderer.quads[0].ax, 10);
  EXPECT_EQ(renderer.quads[1].ax, 80);
  EXPECT_EQ(renderer.quads[0].by, 7.5);
  machine().tweens.to(*slice, 0, {slice->goal("width", 50)});
  EXPECT_EQ(slice->width(), 50);
}
