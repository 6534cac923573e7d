#pragma once

#include "platform/base/Value.h"

namespace game {

// Where and when something was sent that other players meet: an account, a recorded game. One address or one
// hour gets only a small share of that, since whoever makes accounts by the hundred has few addresses and
// little time.
struct Origin {
  platform::Value address, hour;  // no address when no web server tells it
};

}  // namespace game
