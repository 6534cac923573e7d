#pragma once

#include "platform/time/Clock.h"

namespace platform {

// A repeating timer that can be stopped and started again, and that knows its counts.
class Timer {
 public:
  // `times` 0 = endless.
  Timer(Clock& clock, double seconds, int times, Call<> tick, Call<> complete = {})
      : _clock(clock),
        _seconds(seconds),
        _times(times),
        _tick(std::move(tick)),
        _complete(std::move(complete)) {}
  ~Timer() { stop(); }
  Timer(const Timer&) = delete;
  Timer& operator=(const Timer&) = delete;

  void start();
  void stop() { _clock.cancel(_id); }
  void reset() { stop(), _done = 0; }
  bool running() const { return _id != 0; }
  int planned() const { return _times; }
  int done() const { return _done; }

 private:
  void tick();

  Clock& _clock;
  double _seconds;
  int _times, _done = 0;
  Clock::Id _id = 0;
  Call<> _tick, _complete;
};

}  // namespace platform
