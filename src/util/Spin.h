#pragma once

#include <numbers>

#include "platform/Machine.h"
#include "util/Pivot.h"

namespace game {

// From now on the node turns about its middle, once in so many seconds.
inline void spin(platform::Node& node, double seconds) {
  pivotToMiddle(node);
  platform::machine().tweens.to(node, seconds, {{&node.rotation, 2 * std::numbers::pi, true}},
                                {.ease = platform::ease::linear, .repeat = -1});
}

}  // namespace game
