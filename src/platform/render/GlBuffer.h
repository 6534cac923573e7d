#pragma once

#include <array>
#include <cstddef>

namespace platform {

// Data that is new in each frame. Four buffers take turns, so that writing never waits for a frame that the
// GPU still draws; what is written during one frame lies behind each other in one of them.
class GlBuffer {
 public:
  GlBuffer(unsigned target, size_t step) : _target(target), _step(step) {}
  void create();
  void destroy();
  // Binds this frame's buffer and gives the place of the data in it. `room` bytes there may be read.
  size_t write(const void* data, size_t bytes, size_t room = 0);
  void nextFrame();
  unsigned name() const { return _ring[_turn].name; }

 private:
  struct Part {
    unsigned name = 0;
    size_t size = 0;
  };
  unsigned _target;
  size_t _step;  // places are multiples of it
  std::array<Part, 4> _ring;
  size_t _turn = 0, _used = 0;
};

}  // namespace platform
