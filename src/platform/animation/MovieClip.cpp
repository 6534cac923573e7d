#include "platform/animation/MovieClip.h"

#include "platform/Machine.h"

namespace platform {

MovieClip::MovieClip(std::vector<Region> frames, double framesPerSecond)
    : Image(frames.empty() ? Region() : frames[0]),
      framesPerSecond(framesPerSecond),
      _frames(std::move(frames)) {}

void MovieClip::play() {
  _playing = true;
  if (!std::exchange(_clocked, true))
    machine().tweens.each({*this, [this](double seconds) { advance(seconds); }});
}

void MovieClip::stop() {
  _playing = false;
  frame(0);
}

void MovieClip::frame(int number) {
  _frame = std::clamp(number, 0, std::max(frames() - 1, 0));
  _time = 0;
  if (!_frames.empty()) region(_frames[size_t(_frame)]);
}

void MovieClip::advance(double seconds) {
  if (!_playing || !(framesPerSecond > 0)) return;
  if (_frames.empty()) {
    _playing = loop;
    return send(COMPLETE);
  }
  _time += seconds;
  while (_playing && _time * framesPerSecond >= 1 - 1e-9) {
    _time -= 1 / framesPerSecond;
    double rest = _time;
    int next = _frame + (backwards ? -1 : 1);
    bool over = next < 0 || next >= frames();
    if (over) {
      bool again = _playing = loop;
      send(COMPLETE);
      if (!again || !_playing || disposed()) return;
    }
    frame(over ? (backwards ? frames() - 1 : 0) : next);
    _time = rest;
  }
}

}  // namespace platform
