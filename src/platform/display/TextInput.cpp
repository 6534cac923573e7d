#include "platform/display/TextInput.h"

#include "platform/Machine.h"
#include "platform/base/Utf8.h"
#include "platform/device/Window.h"

namespace platform {
namespace {

int signs(std::string_view text) {
  int count = 0;
  for (; !text.empty(); ++count) takeSign(text);
  return count;
}

}  // namespace

TextInput::TextInput(double width, double height, TextFormat format, std::string prompt)
    : _format(std::move(format)), _prompt(std::move(prompt)) {
  _field = add(make<TextField>(width, height, _prompt, _format));
  _caret = add(make<Box>(2, _format.size, _format.colour));
  _caret->visible(false);
  _caret->y = (height - _format.size) / 2;
}

void TextInput::made() {
  Container::made();
  on<&TextInput::onStage>(ADDED_TO_STAGE, *this);
  on<&TextInput::onLeave>(REMOVED_FROM_STAGE, *this);
  machine().clock.every(0.5, {*this, [this] { _caret->visible(_focused && !_caret->visible()); }});
  show();
}

void TextInput::onStage() {
  stage()->on<&TextInput::onPress>(TouchEvent::TOUCH, *this);
  stage()->on<&TextInput::onTyped>(WindowEvent::TYPED, *this);
  stage()->on<&TextInput::onKey>(KeyEvent::KEY_DOWN, *this);
}

void TextInput::onPress(const TouchEvent& event) {
  for (const Touch& touch : event.touches)
    if (touch.phase == Phase::began) focus(contains(touch.target.get()));
}

void TextInput::focus(bool on) {
  if (on == _focused || (on && !stage())) return;
  _focused = on;
  machine().window->typing(on);
  show();
  if (on) send(FOCUS_IN);
}

void TextInput::onTyped(const WindowEvent& event) {
  if (!_focused) return;
  std::string added;
  for (std::string_view rest = event.text; !rest.empty();) {
    char32_t sign = takeSign(rest);
    if (sign >= 32 && (!digitsOnly || (sign >= '0' && sign <= '9')) && signs(_text) + signs(added) < most)
      appendUtf8(added, sign);
  }
  if (added.empty()) return;
  _text += added;
  show();
  send(CHANGE);
}

void TextInput::onKey(const KeyEvent& event) {
  constexpr int backspace = 8, enter = 13;
  if (!_focused) return;
  if (event.key.code == enter) return focus(false);
  if (event.key.code != backspace || _text.empty()) return;
  while ((uint8_t(_text.back()) & 0xC0) == 0x80 && _text.size() > 1)
    _text.pop_back();  // the rest of a long sign
  _text.pop_back();
  show();
  send(CHANGE);
}

void TextInput::text(std::string utf8) {
  _text = std::move(utf8);
  show();
}

void TextInput::show() {
  bool prompting = _text.empty() && !_focused;
  _field->text(prompting ? _prompt : _text);
  _field->alpha = prompting ? 0.6 : 1;
  _caret->visible(_focused);
  _caret->x = _field->pen();
}

}  // namespace platform
