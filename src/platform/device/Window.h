#pragma once

#include <cstdint>
#include <string_view>

#include "platform/base/Geometry.h"

namespace platform {

// Mouse and fingers, all on one path. Positions are pixels of the window.
struct Pointer {
  enum class Phase : uint8_t {
    hover,  // the mouse without its button
    began,
    moved,
    ended,
    left  // the mouse has left the window
  };
  Phase phase = Phase::hover;
  int finger = 0;  // 0 is the mouse and the first finger
  Point at;
};

struct Key {
  int code = 0;       // as in browsers: 8 backspace, 46 delete, letters as their capitals
  int character = 0;  // 0 when the key writes none
  bool control = false, shift = false;
};

// What the window tells the program, between frames. Everything may be left out.
class WindowClient {
 public:
  virtual ~WindowClient() = default;
  virtual void resized() {}
  virtual void fullScreenChanged() {}  // also after the browser's own key
  // Comes before `pointer` hears of the same press, and inside the player's own action: only here do browsers
  // let a program switch to full screen.
  virtual void pressed(Point) {}
  virtual void pointer(const Pointer&) {}
  virtual void wheel(double /*delta*/) {}  // upward is positive
  virtual void keyDown(const Key&) {}
  virtual void keyUp(const Key&) {}
  virtual void text(std::string_view /*utf8*/) {}  // typed, while `typing` is on
  virtual void activated() {}
  virtual void deactivated() {}
  virtual void exiting() {}
  virtual void contextRestored() {}  // every texture is blank: fill them again
};

// The program's one window. A plain one of these serves programs that need none to be seen, and tests.
class Window {
 public:
  virtual ~Window() = default;

  double frameRate = 30;  // frames a second; may change at any time
  WindowClient* client = nullptr;

  virtual Point size() const { return _size; }  // pixels
  virtual bool seen() const { return true; }    // neither minimised nor on another desktop
  virtual Point fullScreenSize() const { return _size; }
  virtual double density() const { return 96; }  // dots an inch
  virtual bool fullScreen() const { return _fullScreen; }
  virtual void fullScreen(bool on);
  virtual void showPointer(bool) {}
  virtual void handPointer(bool) {}  // a hand in place of the arrow: what lies there can be pressed
  virtual void typing(bool) {}       // a text field has the focus: phones show their keyboard

  void close() { _closed = true; }  // ends the program after this frame
  bool closed() const { return _closed; }
  void resize(Point pixels);  // as if the player had done it

 protected:
  Point _size{768, 1024};
  bool _fullScreen = false, _closed = false;
};

}  // namespace platform
