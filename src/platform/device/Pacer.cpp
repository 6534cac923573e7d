#include "platform/device/Pacer.h"

#include <cmath>

namespace platform {

Pacer::Due Pacer::due(double now, double rate) {
  double frame = 1 / rate;
  if (!_started) _next = now;
  _started = true;
  double late = (now - _next) / frame;
  if (late < -0.25) return {};
  int frames = late < 1.25 ? 1 : 1 + int(std::floor(late));
  _next += frames * frame;
  if (frames > mostAtOnce) return {1, frames * frame};
  return {frames, frame};
}

}  // namespace platform
