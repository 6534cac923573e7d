#pragma once

#include "platform/device/Window.h"

namespace platform {

// What one pass of the loop runs, in this order: poll, what the window has to tell, frame, draw.
class LoopClient : public WindowClient {
 public:
  virtual void poll() {}  // network and timers
  // One advance of all clocks and tweens, then the frame event. Usually 1 / frameRate seconds; more after a stall.
  virtual void frame(double seconds) = 0;
  virtual void draw() = 0;  // and then release what was disposed
};

}  // namespace platform
