#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Holds a bird until it is hit three times.
class Cage : public Gem {
 public:
  static constexpr Kind CAGE_TYPE1 = "cage1", CAGE_TYPE2 = "cage2", CAGE_TYPE3 = "cage3";
  Cage(Board* container, int row, int column, Kind type = CAGE_TYPE1)
      : Gem(0, container, row, column, type) {}

  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  double matchesLeft() const override;
};

}  // namespace game
