#pragma once

#include <cstdint>

#include "platform/Machine.h"

namespace game {

// For timers that may tick late: gives the whole seconds since the last tick, 1 at the first one.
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
