#pragma once

#include <cstdint>
#include <vector>

#include "platform/base/Owner.h"

namespace platform {

// Real time and its timers. They fire between frames, in the order in which they fall due, and run on while a
// level is paused. A late repeating timer fires once, not in a burst. Tests turn the clock by hand.
class Clock {
 public:
  using Id = uint32_t;  // 0 = none

  Id after(double seconds, Call<> call);
  Id every(double seconds, Call<> call, int times = -1);
  void cancel(Id& id);

  void advance(double seconds);
  void pass(double seconds);           // time in which the timers stand still
  double now() const { return _now; }  // seconds since the start
  int64_t milliseconds() const { return int64_t(_now * 1000 + 0.5); }
  int64_t sinceEpoch() const { return _epoch + milliseconds(); }  // milliseconds since 1970
  void setEpoch(int64_t milliseconds) { _epoch = milliseconds - this->milliseconds(); }

 private:
  struct Entry {
    Id id;
    double due, period;
    int times;
    Call<> call;
  };
  Id add(double seconds, double period, int times, Call<> call);

  std::vector<Entry> _entries;
  double _now = 0;
  int64_t _epoch = 0;
  Id _last = 0;
};

}  // namespace platform
