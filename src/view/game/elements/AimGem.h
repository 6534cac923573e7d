#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Holds the slot where an animal's special piece is about to land.
class AimGem : public Gem {
 public:
  static constexpr Kind AIM_TYPE = "aimGem";
  AimGem(Board* container, int row = 0, int column = 0, int aimColor = 0)
      : Gem(aimColor, container, row, column, AIM_TYPE), aimColor(aimColor) {}

  int aimColor;
  bool forceExplode = false;  // what lands goes off at once

  bool isMovable() const override { return true; }
  bool isBlocking() const override { return true; }
  bool isShuffled() const override { return false; }

 protected:
  void made() override;
};

}  // namespace game
