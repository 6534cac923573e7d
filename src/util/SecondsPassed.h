#pragma once

#include <cstdint>

#include "platform/Machine.h"

namespace game {

// For timers of a second, whose ticks may come late: the whole seconds since the last one, and 1 at first.
class SecondsPassed {
 public:
  int operator()() {
    int64_t now = platform::machine().clock.milliseconds();
    int passed = _last ? int((now - _last + 500) / 1000) : 1;
    _last = now;
    return passed;
  }

 private:
  int64_t _last = 0;
};

}  // namespace game
