#pragma once

#include "platform/base/Value.h"

namespace game {

// Where and when something was sent that other players meet: an account, a recorded game. One address or one
// hour gets only a small share of a circle of friends, of the winners or of the games: a stranger who makes
// accounts by the hundred has few addresses and little time.
struct Origin {
  platform::Value address, hour;  // no address when no web server tells it
};

}  // namespace game
