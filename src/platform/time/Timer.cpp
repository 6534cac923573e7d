#include "platform/time/Timer.h"

namespace platform {

void Timer::start() {
  if (running() || !_tick.owner() || (_times && _done >= _times)) return;
  _id = _clock.every(_seconds, {*_tick.owner(), [this] { tick(); }});
}

void Timer::tick() {
  ++_done;
  bool last = _times && _done >= _times;
  if (last) stop();
  Call<> complete = last ? _complete : Call<>();
  _tick();  // may delete this timer
  complete();
}

}  // namespace platform
