#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// A cage that grows back in each move in which it isn't hit.
class CageD : public Obstacle {
 public:
  static constexpr Kind CAGED_TYPE1 = "caged1", CAGED_TYPE2 = "caged2", CAGED_TYPE3 = "caged3";

  CageD(Board* container, int row, int column, Kind type = CAGED_TYPE1)
      : Obstacle(0, container, row, column, type) {}
  bool hitted = false;  // in this move

  void remove() override { breakOpen("gems/cagedBreak"); }
  double matchesLeft() const override { return type().back() - '0'; }
};

}  // namespace game
