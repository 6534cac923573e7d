#pragma once

namespace platform {

// Holds a frame rate on any monitor: frames lie on a grid of time, and the drawing loop asks at each of its
// own opportunities how many of them are due. Half a frame of slack on both sides keeps a monitor of nearly
// the same rate from alternating between none and two.
class Pacer {
 public:
  struct Due {
    int frames = 0;
    double seconds = 0;  // for each frame
  };
  Due due(double now, double rate);
  double next() const { return _next; }  // when the next frame is due

 private:
  static constexpr int mostAtOnce = 3;  // a longer stall becomes one long frame
  bool _started = false;
  double _next = 0;
};

}  // namespace platform
