#include "core/ui/Button.h"

#include "core/managers/SoundsManager.h"
#include "core/ui/RadioGroup.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

class ButtonTest : public World {
 protected:
  Region picture(int width, int height) {
    return Region(renderer.texture(width, height, Texture::Kind::colour, nullptr));
  }
  Call<> note(std::string what) {
    return {root(), [this, what] { heard += what + " "; }};
  }
  std::shared_ptr<Button> listen(std::shared_ptr<Button> button) {
    button->action = note("action");
    button->on(Button::CHANGE, {root(), [this] { heard += "change "; }});
    button->on(Button::TRIGGERED, {root(), [this] { heard += "triggered "; }});
    return root().add(button);
  }
  std::string take() { return std::exchange(heard, {}); }

  std::string heard;
};

TEST_F(ButtonTest, ReleasesCountWhileTheFingerIsNear) {
  auto button = listen(Button::createButton(picture(100, 100)));
  struct Case {
    Point to;
    bool keepDown;
    std::string expected;
  };
  for (const Case& c : {Case{{50, 60}, false, "action triggered "},
                        {{140, 50}, false, "action triggered "},
                        {{160, 50}, false, ""},
                        {{50, 160}, false, ""},
                        {{700, 50}, true, "action triggered "}}) {
    button->keepDownOnRollOut = c.keepDown;
    begin({50, 50});
    EXPECT_EQ(button->currentState(), Button::DOWN_STATE);
    move(c.to);
    move(c.keepDown ? c.to : c.to * 0.999);
    end(c.to);
    EXPECT_EQ(take(), c.expected) << c.to.x << " " << c.to.y;
    EXPECT_EQ(button->currentState(), Button::UP_STATE);
    seconds(1);
  }
  button->keepDownOnRollOut = false;
  begin({50, 50}), move({300, 50}), move({50, 50}), end({50, 50});
  EXPECT_EQ(take(), "") << "one that slipped off is off for good";
  seconds(1);
  for (int i = 0; i < 2; ++i) begin({50, 50}), end({50, 50});
  EXPECT_EQ(take(), "action triggered ") << "a double tap counts once";
  seconds(1);
  begin({50, 50}), button->isEnabled(true), end({50, 50});
  EXPECT_EQ(take(), "action triggered ") << "enabled anew under the finger";
  seconds(1);
  begin({50, 50}), button->letGo(), end({50, 50});
  EXPECT_EQ(take(), "");
}

TEST_F(ButtonTest, APressIsSeenAndHeardAtOnce) {
  auto sounds = make<SoundsManager>();
  sounds->loadSound(Button::DEFAULT_SOUND, std::make_shared<Sound>());
  auto button = listen(Button::createButton(picture(100, 50), {}, "Play"));
  button->soundManager = sounds.get();
  draw();
  auto before = renderer.quads;
  begin({50, 25});
  EXPECT_TRUE(sounds->isPlaying(Button::DEFAULT_SOUND));
  draw();
  EXPECT_EQ(renderer.quads[0].y, before[0].y + 1);
  EXPECT_NE(renderer.quads[0].style, before[0].style) << "lighter";
  end({50, 25});
  draw();
  EXPECT_EQ(renderer.quads[0].y, before[0].y);
  EXPECT_EQ(renderer.quads[0].style, before[0].style);
}

TEST_F(ButtonTest, TogglesTellTheirChangeFirst) {
  auto toggle = listen(Button::createToggleButton(picture(100, 100), picture(60, 60)));
  press({50, 50});
  EXPECT_EQ(take(), "change action triggered ");
  EXPECT_EQ(toggle->currentState(), Button::SELECTED_UP_STATE);
  EXPECT_EQ(toggle->width(), 60);
  hover({30, 30});
  EXPECT_EQ(toggle->currentState(), Button::SELECTED_OVER_STATE);
  toggle->isEnabled(false);
  press({30, 30});
  EXPECT_EQ(take(), "");
  EXPECT_EQ(toggle->currentState(), Button::SELECTED_DISABLED_STATE);
  toggle->setSelected(false);
  EXPECT_EQ(take(), "");
  toggle->isSelected(true);
  EXPECT_EQ(take(), "change ");
  EXPECT_EQ(toggle->currentState(), Button::SELECTED_UP_STATE) << "selecting ignores that it is disabled";

  auto plain = listen(Button::createButton(picture(10, 10)));
  plain->isSelected(true);
  EXPECT_FALSE(plain->isSelected());
  EXPECT_EQ(take(), "");
}

TEST_F(ButtonTest, MayDisposeItselfAtEveryStep) {
  const char* expected[] = {"", "change ", "change ", "change action triggered "};
  for (int step = 0; step < 4; ++step) {
    auto button = listen(Button::createToggleButton(picture(100, 100), picture(100, 100)));
    Call<> dispose{root(), [raw = button.get()] { raw->dispose(); }};
    if (step == 0) button->rawTouch = {root(), [dispose] { dispose(); }};
    if (step == 1) button->on(Button::CHANGE, {root(), [dispose] { dispose(); }});
    if (step == 2) button->action = dispose;
    if (step == 3) button->on(Button::TRIGGERED, {root(), [dispose] { dispose(); }});
    button = nullptr;
    press({50, 50});
    EXPECT_EQ(root().count(), 0);
    EXPECT_EQ(take(), expected[step]);
    seconds(0.5);
  }
}

TEST_F(ButtonTest, LabelsFollowTheSkinAndTheState) {
  TextStyle small, big;
  small.size = 10, big.size = 20, big.x = 5, big.width = 30;
  auto button = root().add(Button::createStatesButton({.up = picture(100, 50), .disabled = picture(200, 80)},
                                                      {}, "Go", {.up = small, .disabled = big}));
  TextField& label = *button->labelField();
  EXPECT_EQ(label.width(), 100);
  EXPECT_EQ(label.height(), 50);
  hover({5, 5});
  EXPECT_EQ(button->width(), 100) << "a state without a skin keeps the last one";
  button->isEnabled(false);
  EXPECT_EQ(label.format().size, 20);
  EXPECT_EQ(label.width(), 30);
  EXPECT_EQ(label.height(), 80);
  button->isEnabled(true);
  EXPECT_EQ(label.format().size, 10);
  button->resize(300, 60, {10, 10, 20, 20});
  EXPECT_EQ(button->width(), 300);
  EXPECT_EQ(label.width(), 300);
  EXPECT_EQ(button->container().indexOf(label), 1) << "above the skin";

  auto bare = root().add(make<Button>(Region(), "a text alone"));
  EXPECT_GT(bare->width(), 50);
  auto icon = Button::addIcon(*button, picture(10, 20), "alignRight-alignTop", {-5, 5}, 0.5);
  EXPECT_EQ(icon->height(), 30);
  EXPECT_EQ(icon->x, 300 - 15 - 5);
}

TEST_F(ButtonTest, HighlightPulsesOnlyAtRest) {
  auto button = root().add(Button::createButton(picture(100, 100)));
  button->highlight();
  int flashes = 0;
  for (int i = 0; i < 80; ++i) {
    bool lit = button->container().filter != nullptr;
    frames(1);
    flashes += !lit && button->container().filter;
  }
  EXPECT_EQ(flashes, 3);
  EXPECT_FALSE(button->container().filter) << "over after 1.2 seconds";
}

TEST_F(ButtonTest, RadioGroupsKeepOneSelected) {
  std::vector<std::shared_ptr<Button>> buttons;
  for (int i = 0; i < 4; ++i) {
    buttons.push_back(root().add(Button::createToggleButton(picture(50, 50), picture(50, 50))));
    buttons.back()->x = i * 100;
  }
  buttons[2]->isEnabled(false);
  auto plain = root().add(Button::createButton(picture(5, 5)));
  buttons.push_back(plain);
  auto group = make<RadioGroup>(buttons, note("changed"), 0);
  EXPECT_EQ(take(), "");
  EXPECT_TRUE(buttons[0]->isSelected());
  press({125, 25});
  EXPECT_EQ(take(), "changed ");
  EXPECT_EQ(group->selectedIndex(), 1);
  EXPECT_FALSE(buttons[0]->isSelected());
  press({125, 25});
  EXPECT_TRUE(buttons[1]->isSelected()) << "the selected one can't be pressed";
  press({225, 25});
  for (int index : {-1, 4}) group->selectedIndex(index);
  EXPECT_EQ(take(), "");
  group->selectedIndex(3);
  EXPECT_EQ(group->selectedButton(), buttons[3].get());
  group->removeButton(*buttons[3]);
  EXPECT_EQ(group->selectedIndex(), -1);
  EXPECT_EQ(group->selectedButton(), nullptr);

  std::vector<std::shared_ptr<Button>> tabs(buttons.begin(), buttons.begin() + 2);
  std::shared_ptr<RadioGroup> closed;
  closed = make<RadioGroup>(tabs, Call<>(root(), [&] { closed->selectedIndex(1); }));
  closed->selectedIndex(0);
  EXPECT_TRUE(tabs[1]->isSelected()) << "a handler of a choice may choose otherwise";
}

}  // namespace
