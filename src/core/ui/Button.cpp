#include "core/ui/Button.h"

#include "core/managers/SoundsManager.h"
#include "platform/Machine.h"
#include "platform/display/Stage.h"

using namespace platform;

namespace core {
std::shared_ptr<Button> Button::createButton(Region skin, Call action, std::string label,
                                             std::optional<TextStyle> labelStyle, Effects effects) {
  auto button = make<Button>(std::move(skin), std::move(label));
  button->action = std::move(action);
  button->effects = std::move(effects);
  if (labelStyle) button->labelStyle(UP_STATE, std::move(labelStyle));
  return button;
}

std::shared_ptr<Button> Button::createStatesButton(const States<Region>& skins, Call action,
                                                   std::string label, const Styles& labelStyles) {
  auto button = createButton(skins.up, std::move(action), std::move(label), labelStyles.up, {});
  button->skin(OVER_STATE, skins.over);
  button->skin(DOWN_STATE, skins.down);
  button->skin(DISABLED_STATE, skins.disabled);
  button->labelStyle(OVER_STATE, labelStyles.over);
  button->labelStyle(DOWN_STATE, labelStyles.down);
  button->labelStyle(DISABLED_STATE, labelStyles.disabled);
  return button;
}

std::shared_ptr<Button> Button::createToggleButton(Region normalSkin, Region selectedSkin, Call action,
                                                   std::string label, std::optional<TextStyle> labelStyle,
                                                   std::string selectedLabel,
                                                   std::optional<TextStyle> selectedLabelStyle,
                                                   Effects effects) {
  auto button = createButton(std::move(normalSkin), std::move(action), std::move(label),
                             std::move(labelStyle), std::move(effects));
  button->isToggle = true;
  button->skin(SELECTED_UP_STATE, std::move(selectedSkin));
  button->selectedLabel(std::move(selectedLabel));
  button->labelStyle(SELECTED_UP_STATE, std::move(selectedLabelStyle));
  return button;
}

std::shared_ptr<Image> Button::addIcon(Button& button, Region icon, std::string_view align, Point offset,
                                       double fit) {
  Rect content = button.container().bounds(nullptr);
  auto image = button.container().add(make<Image>(std::move(icon)));
  if (fit != 0) AlignUtil::fit(content, *image, false, fit);
  if (align == AlignUtil::ALIGN_NONE)
    image->x = offset.x, image->y = offset.y;
  else
    AlignUtil::align(content, *image, align, offset);
  return image;
}

void Button::made() {
  Container::made();
  handCursor = true;
  _container = add(make<Container>());
  _labelStyles[UP_STATE] = DEFAULT_STYLE;
  showSkin();
  showLabel();
  on<&Button::onTouch>(TouchEvent::TOUCH, *this);
}

void Button::onDispose() {
  action = {};
  rawTouch = {};
  data = {};
}

void Button::skin(State state, Region skin) {
  _skins[state] = std::move(skin);
  showSkin();
}

void Button::labelStyle(State state, std::optional<TextStyle> style) {
  _labelStyles[state] = std::move(style);
  showLabel();
}

void Button::label(std::string text) {
  _label = std::move(text);
  showLabel();
}

void Button::selectedLabel(std::string text) {
  _selectedLabel = std::move(text);
  showLabel();
}

void Button::resize(double width, double height, const Rect& sliceRect) {
  if (_image) _image->dispose();
  if (_slice) _slice->dispose();
  _image = nullptr;
  _slice = _container->add(make<NineSlice>(_skins[UP_STATE], sliceRect), 0);
  _slice->width(width), _slice->height(height);
  showSkin();
  showLabel();
}

void Button::isEnabled(bool value) {
  if (value && _isEnabled) return;  // a finger may be on it
  _isEnabled = handCursor = value;
  changeState(with(value ? UP_STATE : DISABLED_STATE));
}

void Button::isSelected(bool value) {
  if (!isToggle || value == _isSelected) return;
  setSelected(value);
  send(CHANGE);
}

void Button::setSelected(bool value) {
  if (!isToggle || value == _isSelected) return;
  _isSelected = value;
  changeState(with(UP_STATE));
}

void Button::onTouch(const TouchEvent& event) {
  rawTouch(event, *this);
  if (disposed() || !_isEnabled) return;
  const Touch* touch = stage() ? event.on(*this) : nullptr;
  if (!touch) return changeState(with(UP_STATE));
  switch (touch->phase) {
    case Phase::hover: return changeState(with(OVER_STATE));
    case Phase::began: return touch->taps == 1 ? press() : void();
    case Phase::ended: return isDown() ? release() : void();
    case Phase::moved: break;
  }
  if (!isDown() || keepDownOnRollOut) return;
  Rect reach = bounds(stage());
  Point at = touch->at;
  bool near = at.x >= reach.x - MAX_DRAG_DIST && at.x <= reach.right() + MAX_DRAG_DIST &&
              at.y >= reach.y - MAX_DRAG_DIST && at.y <= reach.bottom() + MAX_DRAG_DIST;
  if (!near) changeState(with(UP_STATE));  // for good
}

void Button::press() {
  changeState(with(DOWN_STATE));
  if (soundManager && !sound.empty()) soundManager->playSound(sound, volume);
}

// Each step may dispose the button; then the rest falls away by itself.
void Button::release() {
  if (isToggle)
    isSelected(!_isSelected);
  else
    changeState(UP_STATE);
  action();
  send(TRIGGERED);
}

void Button::changeState(State state) {
  bool changes = std::exchange(_state, state) != state;
  showSkin();
  if (!changes) return;
  applyEffect();
  showLabel();
}

void Button::showSkin() {
  const Region& skin = _skins[_state];
  if (!skin) return;
  if (_slice) return _slice->region(skin);
  if (_image) return _image->region(skin, false);
  _image = _container->add(make<Image>(skin), 0);
}

void Button::showLabel() {
  const std::string& text = _isSelected && !_selectedLabel.empty() ? _selectedLabel : _label;
  if (text.empty() && !_labelField) return;
  TextStyle style = _labelStyles[_state] ? *_labelStyles[_state] : *_labelStyles[UP_STATE];
  const Node* skin = _slice ? static_cast<Node*>(_slice.get()) : _image.get();
  if (skin && style.width == 0) style.width = int(skin->width());
  if (skin && style.height == 0) style.height = int(skin->height());
  if (!_labelField) _labelField = _container->add(make<TextField>(0, 0));
  _labelField->format({});  // no glow stays from another state's style
  TextStyle::applyStyle(*_labelField, style);
  _labelField->fit(style.width && style.height ? TextField::Fit::box : TextField::Fit::both);
  _labelField->text(text);
}

void Button::applyEffect() {
  const std::optional<Effect>* all[] = {&effects.up, &effects.over, &effects.down, &effects.disabled};
  const auto& effect = *all[_state % 4] ? *all[_state % 4] : effects.up;
  if (!effect) return;
  if (!effect->vars.empty()) {
    if (_moving) _moving->kill();
    _moving = machine().tweens.to(*_container, effect->duration, goals(*_container, effect->vars));
  }
  colour(effect->brightness, effect->saturation);
}

void Button::colour(double brightness, double saturation) {
  auto& filter = _container->filter;
  auto colours = std::dynamic_pointer_cast<ColourFilter>(filter);
  if (filter && !colours) return;  // somebody else's
  if (brightness == 0 && saturation == 0) {
    filter = nullptr;
    return;
  }
  if (!colours) filter = colours = std::make_shared<ColourFilter>();
  colours->reset();
  if (brightness != 0)
    colours->brightness(brightness);
  else
    colours->saturation(saturation);
}

void Button::letGo() {
  if (isDown()) changeState(with(UP_STATE));
}

void Button::highlight(int times) {
  if (_pulse) _pulse->kill();
  _light = 0;
  auto light = [this] {
    if (_state == UP_STATE) colour(_light, 0);
  };
  _pulse = machine().tweens.to(*this, 0.2, {{&_light, 0.2}},
                               {.repeat = 2 * times - 1, .yoyo = true, .update = {*this, light}});
}

}  // namespace core
