#pragma once

#include <vector>

#include "platform/display/Image.h"

namespace platform {

// Pictures shown one after the other, on the frame clock. Frames count from 0. A clip without frames is
// complete at the next tick.
class MovieClip : public Image {
 public:
  static constexpr EventType<> COMPLETE{"complete"};  // has shown its last frame; each time when it loops

  explicit MovieClip(std::vector<Region> frames, double framesPerSecond = 12);

  bool loop = true, backwards = false;
  double framesPerSecond;

  void play();
  void stop();  // and back to the first frame
  bool playing() const { return _playing; }
  int frame() const { return _frame; }
  void frame(int number);  // held in range
  int frames() const { return int(_frames.size()); }
  double duration() const { return frames() / framesPerSecond; }

 private:
  void advance(double seconds);
  std::vector<Region> _frames;
  double _time = 0;  // in the present frame
  int _frame = 0;
  bool _playing = false, _clocked = false;
};

}  // namespace platform
