#include "platform/display/Box.h"
#include "platform/display/ScrollArea.h"
#include "platform/display/TextInput.h"
#include "tests/support/World.h"

using namespace platform;

namespace {

struct Ear : Owner {
  std::string heard;
  Node* item = nullptr;
  void onTouch(const TouchEvent& event) {
    heard += event.on(*item) ? "hbme"[int(event.on(*item)->phase)] : '-';
  }
  void onChange() { heard += "c"; }
  void onFocus() { heard += "f"; }
};

}  // namespace

using Controls = World;

TEST_F(Controls, ScrollAreasDragGlideAndStopAtTheirEnds) {
  auto area = root().add(make<ScrollArea>(100, 200, ScrollArea::Bar::floating));
  EXPECT_EQ(area->most(), 0);
  auto item = area->content().add(make<Box>(100, 500));
  auto ear = make<Ear>();
  ear->item = item.get();
  item->on<&Ear::onTouch>(TouchEvent::TOUCH, *ear);
  drag({50, 150}, {50, 100}, 5);
  EXPECT_EQ(ear->heard, "bmmm-") << "the drag takes the touch from what lies inside";
  EXPECT_EQ(area->position(), 30) << "the way that a press may tremble isn't made up for";
  end({50, 100});
  seconds(2);
  EXPECT_GT(area->position(), 40);
  double there = area->position();
  drag({50, 150}, {50, 110}, 4);
  seconds(1);
  end({50, 110});
  seconds(1);
  EXPECT_NEAR(area->position(), there + 20, 0.1) << "a finger that rested throws nothing";
  drag({50, 190}, {50, -900});
  EXPECT_EQ(area->position(), 300);
  end({50, -900});
  seconds(2);
  EXPECT_EQ(area->position(), 300);
}

TEST_F(Controls, TextInputsTakeWhatIsTypedWhileTheyHaveTheFocus) {
  auto input = root().add(make<TextInput>(200, 30, TextFormat{.size = 20}, "name"));
  auto ear = make<Ear>();
  input->on<&Ear::onChange>(TextInput::CHANGE, *ear);
  input->on<&Ear::onFocus>(TextInput::FOCUS_IN, *ear);
  windowStage->text("lost");
  press({100, 15});
  windowStage->text("Zoë");
  windowStage->keyDown({.code = 8});
  EXPECT_EQ(input->text(), "Zo");
  input->digitsOnly = true;
  windowStage->text("1a2");
  EXPECT_EQ(input->text(), "Zo12");
  press({100, 500});
  windowStage->text("3");
  EXPECT_EQ(input->text(), "Zo12");
  EXPECT_EQ(ear->heard, "fccc");
}
