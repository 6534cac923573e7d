#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// A cage that grows back in each move in which it isn't hit.
class CageD : public Gem {
 public:
  static constexpr Kind CAGED_TYPE1 = "caged1", CAGED_TYPE2 = "caged2", CAGED_TYPE3 = "caged3";
  CageD(Board* container, int row, int column, Kind type = CAGED_TYPE1)
      : Gem(0, container, row, column, type) {}

  bool hitted = false;  // in this move

  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  double matchesLeft() const override;
};

}  // namespace game
