#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// Holds a bird until it is hit three times.
class Cage : public Obstacle {
 public:
  static constexpr Kind CAGE_TYPE1 = "cage1", CAGE_TYPE2 = "cage2", CAGE_TYPE3 = "cage3";

  Cage(Board* container, int row, int column, Kind type = CAGE_TYPE1)
      : Obstacle(0, container, row, column, type) {}
  void remove() override { breakOpen("gems/cageBreak"); }
  double matchesLeft() const override { return type().back() - '0'; }
};

}  // namespace game
