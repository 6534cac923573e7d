#pragma once

#include <exception>

#include "platform/device/Pacer.h"
#include "platform/device/Window.h"

namespace platform {

class SdlWindow;

// What one pass of the loop runs, in this order: poll, what the window has to tell, frame, draw.
class LoopClient : public WindowClient {
 public:
  virtual void poll(double /*seconds*/) {}  // network and timers, with the real time that has passed
  // One advance of all clocks and tweens, then the frame event. Usually 1 / frameRate seconds; more after a
  // stall.
  virtual void frame(double seconds) = 0;
  virtual void draw() = 0;                               // and then release what was disposed
  virtual void failed(const std::exception& error) = 0;  // one of these threw, or the window's news did
};

// Runs a program at the window's frame rate until the window closes. In the page the browser owns the loop:
// `run` returns at once there, so loop, window and client have to live on.
class Loop {
 public:
  Loop(SdlWindow& window, LoopClient& client);
  void run();

 private:
  void pass();
  template <class Part>
  void safely(Part part);

  SdlWindow& _window;
  LoopClient& _client;
  Pacer _pacer;
  double _polled;  // when
};

}  // namespace platform
