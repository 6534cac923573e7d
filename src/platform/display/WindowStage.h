#pragma once

#include "platform/device/Loop.h"
#include "platform/display/Stage.h"

namespace platform {

class Engine;

struct KeyEvent {
  static constexpr EventType<KeyEvent> KEY_DOWN{"keyDown"};
  static constexpr EventType<KeyEvent> KEY_UP{"keyUp"};
  Key key;
};

// What the window itself says.
struct WindowEvent {
  static constexpr EventType<WindowEvent> RESIZE{"resize"};
  static constexpr EventType<WindowEvent> FULL_SCREEN{
      "fullScreen"};                                             // on or off, also by the browser's own key
  static constexpr EventType<WindowEvent> PRESSED{"mouseDown"};  // `at`; sent before the press's touch event
  static constexpr EventType<WindowEvent> WHEEL{"mouseWheel"};   // `delta`
  static constexpr EventType<WindowEvent> TYPED{"textInput"};    // `text`
  static constexpr EventType<WindowEvent> ACTIVATED{"activate"};
  static constexpr EventType<WindowEvent> DEACTIVATED{"deactivate"};
  static constexpr EventType<WindowEvent> EXITING{"exiting"};
  static constexpr EventType<WindowEvent> CONTEXT_RESTORED{"contextRestored"};  // fill your textures again
  Point at;                                                                     // pixels
  double delta = 0;
  std::string text;
};

// A handler threw something that nobody caught. The program goes on.
struct ErrorEvent {
  static constexpr EventType<ErrorEvent> UNCAUGHT{"uncaughtError"};
  std::string text;
  mutable bool report = true;  // in the log; a handler may hold that back
};

// The window's own stage, in device pixels. It carries the small display list above the game (splash, side
// bars, full-screen clips), hears all that the window tells, and runs the engine's frames.
class WindowStage : public Stage, public LoopClient {
 public:
  explicit WindowStage(Value launchParameters = Value::map());

  const Value& launchParameters() const { return _launchParameters; }  // all of them texts

  std::shared_ptr<Engine> engine() const;  // null while there is none
  bool active() const { return _active; }
  void whenActive(Call<> call);  // at once when it is

  void poll(double seconds) override;
  void frame(double seconds) override;
  void draw() override;

  void resized() override;
  void fullScreenChanged() override { send(WindowEvent::FULL_SCREEN); }
  void pressed(Point at) override { send(WindowEvent::PRESSED, {.at = at}); }
  void pointer(const Pointer& pointer) override;
  void wheel(double delta) override { send(WindowEvent::WHEEL, {.delta = delta}); }
  void keyDown(const Key& key) override { send(KeyEvent::KEY_DOWN, {key}); }
  void keyUp(const Key& key) override { send(KeyEvent::KEY_UP, {key}); }
  void text(std::string_view utf8) override { send(WindowEvent::TYPED, {.text = std::string(utf8)}); }
  void activated() override;
  void deactivated() override;
  void exiting() override { send(WindowEvent::EXITING); }
  void contextRestored() override;
  void failed(const std::exception& error) override;

 private:
  using Stage::draw;  // a node's, beside that of the whole window
  friend class Engine;
  void fitToWindow();
  Value _launchParameters;
  std::weak_ptr<Engine> _engine;
  std::unique_ptr<Painter> _painter;
  bool _active = true;
  std::vector<Call<>> _whenActive;
};

}  // namespace platform
