#pragma once

#include "platform/display/Box.h"
#include "platform/display/TextField.h"
#include "platform/display/WindowStage.h"

namespace platform {

// A line that the player types into. A touch on it gives it the focus, a touch elsewhere takes the focus
// away.
class TextInput : public Container {
 public:
  static constexpr EventType<> CHANGE{"change"};  // by the player
  static constexpr EventType<> FOCUS_IN{"focusIn"};

  TextInput(double width, double height, TextFormat format, std::string prompt = {});

  const std::string& text() const { return _text; }
  void text(std::string utf8);  // empty: shows the prompt
  void focus(bool on);
  bool digitsOnly = false;
  int most = 200;  // signs

 protected:
  void made() override;
  void onDispose() override { focus(false); }

 private:
  void onStage();
  void onLeave() { focus(false); }
  void onPress(const TouchEvent& event);
  void onTyped(const WindowEvent& event);
  void onKey(const KeyEvent& event);
  void show();

  TextFormat _format;
  std::string _text, _prompt;
  std::shared_ptr<TextField> _field;
  std::shared_ptr<Box> _caret;
  bool _focused = false;
};

}  // namespace platform
