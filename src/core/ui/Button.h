#pragma once

#include <array>
#include <optional>
#include <string>

#include "core/ui/TextStyle.h"
#include "core/ui/Transition.h"
#include "core/utils/AlignUtil.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/Sliced.h"
#include "platform/display/Touch.h"

namespace core {

class SoundsManager;

// What a state does to a button's content. What it doesn't name stays as it was, but for the colours.
struct ButtonEffect {
  Properties vars;
  double duration = 0;    // seconds that these take
  double brightness = 0;  // a part added
  double saturation = 0;  // -1 = grey; has no effect beside a brightness
};

// One thing for each state. A selected toggle has the same effects, but skins and label styles of its own.
template <class T>
struct ButtonStates {
  T up{}, over{}, down{}, disabled{};
};

// The one button of the game. A press plays its sound; a release runs the action and sends "triggered". A
// toggle flips its selection before that.
//   auto play = add(Button::createButton(skin, {*this, [this] { onPlay(); }}, "Play", style));
class Button : public platform::Container {
 public:
  using Region = platform::Region;
  using Call = platform::Call<>;

  static constexpr platform::EventType<> TRIGGERED{"triggered"};
  static constexpr platform::EventType<> CHANGE{"change"};  // the selection; comes before the action

  enum State {
    UP_STATE,
    OVER_STATE,
    DOWN_STATE,
    DISABLED_STATE,
    SELECTED_UP_STATE,
    SELECTED_OVER_STATE,
    SELECTED_DOWN_STATE,
    SELECTED_DISABLED_STATE
  };

  using Effect = ButtonEffect;
  template <class T>
  using States = ButtonStates<T>;
  using Effects = States<std::optional<Effect>>;
  using Styles = States<std::optional<TextStyle>>;

  inline static const std::string DEFAULT_SOUND = "buttonSound";
  inline static SoundsManager* DEFAULT_SOUNDS_MANAGER = nullptr;
  static constexpr double MAX_DRAG_DIST = 50;  // a finger may slip off this far
  inline static const TextStyle DEFAULT_STYLE{platform::Value::map({{"size", 14}})};
  inline static const Effects DEFAULT_EFFECT{
      .up = Effect{.vars = {{"x", 0}, {"y", 0}, {"scaleX", 1}, {"scaleY", 1}, {"alpha", 1}}},
      .over = Effect{.brightness = 0.1},
      .down = Effect{.vars = {{"y", 1}}, .brightness = 0.1},
      .disabled = Effect{.vars = {{"alpha", 0.5}}}};

  static std::shared_ptr<Button> createButton(Region skin, Call action = {}, std::string label = {},
                                              std::optional<TextStyle> labelStyle = {},
                                              Effects effects = DEFAULT_EFFECT);
  // The states show by their skins alone.
  static std::shared_ptr<Button> createStatesButton(const States<Region>& skins, Call action = {},
                                                    std::string label = {},
                                                    const Styles& labelStyles = Styles());
  static std::shared_ptr<Button> createToggleButton(Region normalSkin, Region selectedSkin, Call action = {},
                                                    std::string label = {},
                                                    std::optional<TextStyle> labelStyle = {},
                                                    std::string selectedLabel = {},
                                                    std::optional<TextStyle> selectedLabelStyle = {},
                                                    Effects effects = DEFAULT_EFFECT);
  // A picture on top of the content. `fit`: the share of the content that it fills; 0 = its own size. With
  // "alignNone" it stands at the offset.
  static std::shared_ptr<platform::Image> addIcon(Button& button, Region icon,
                                                  std::string_view align = "alignLeft-alignMiddle",
                                                  platform::Point offset = {}, double fit = 0);

  explicit Button(Region skin = {}, std::string label = {}) : _label(std::move(label)) {
    _skins[UP_STATE] = std::move(skin);
  }

  // A state without a skin shows the last one; one without a style or an effect takes those of "up".
  const Region& skin(State state) const { return _skins[state]; }
  void skin(State state, Region skin);
  const std::optional<TextStyle>& labelStyle(State state) const { return _labelStyles[state]; }
  void labelStyle(State state, std::optional<TextStyle> style);
  Effects effects;  // count from the next change of state on

  const std::string& label() const { return _label; }
  void label(std::string text);
  const std::string& selectedLabel() const { return _selectedLabel; }  // empty: the same in both
  void selectedLabel(std::string text);
  // From now on the skin is stretched to this size; `sliceRect` is its middle.
  void resize(double width, double height, const platform::Rect& sliceRect);

  State currentState() const { return _state; }
  Container& container() { return *_container; }  // skin, label and icons; effects move and colour it
  platform::TextField* labelField() const { return _labelField.get(); }

  bool isEnabled() const { return _isEnabled; }
  void isEnabled(bool value);
  bool isSelected() const { return _isSelected; }
  void isSelected(bool value);   // of a toggle
  void setSelected(bool value);  // without telling

  void letGo();                   // the finger stays, but its release does nothing any more
  void highlight(int times = 3);  // draws the eye: lights up and darkens again

  Call action;
  platform::Call<const platform::TouchEvent&, Button&> rawTouch;  // comes first, also when disabled
  bool isToggle = false;
  bool keepDownOnRollOut = false;
  std::string sound = DEFAULT_SOUND;
  SoundsManager* soundManager = DEFAULT_SOUNDS_MANAGER;
  double volume = 1;
  platform::Value data;  // the owner's own

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onTouch(const platform::TouchEvent& event);
  void press();
  void release();
  bool isDown() const { return _state % 4 == DOWN_STATE; }
  State with(State plain) const { return State(plain + (_isSelected ? SELECTED_UP_STATE : UP_STATE)); }
  void changeState(State state);
  void showSkin();
  void showLabel();
  void applyEffect();
  void colour(double brightness, double saturation);

  std::shared_ptr<Container> _container;
  std::array<Region, 8> _skins;
  std::array<std::optional<TextStyle>, 8> _labelStyles;
  std::shared_ptr<platform::Image> _image;
  std::shared_ptr<platform::NineSlice> _slice;  // in its place, once resized
  std::shared_ptr<platform::TextField> _labelField;
  std::string _label, _selectedLabel;
  State _state = UP_STATE;
  bool _isEnabled = true, _isSelected = false;
  std::shared_ptr<platform::Tween> _moving, _pulse;
  double _light = 0;  // of the pulse
};

}  // namespace core
