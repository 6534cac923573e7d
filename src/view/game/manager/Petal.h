#pragma once

#include "platform/display/Container.h"

namespace game {

// The glowing petal that a piece sends to whoever collects its colour.
class Petal {
 public:
  // It grows, flies along a bow for so many seconds, swells at its target and vanishes there.
  static constexpr double GROWS = 0.2, SWELLS = 0.6, VANISHES = 0.2;
  static void fly(platform::Container& layer, int color, platform::Point from, platform::Point to,
                  double seconds);
  static double anyTime();  // for its flight
};

}  // namespace game
