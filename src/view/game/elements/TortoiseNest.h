#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// Sends out a new tortoise whenever it is hit.
class TortoiseNest : public Obstacle {
 public:
  static constexpr Kind TORTOISENEST_TYPE = "tortoisenest";

  TortoiseNest(Board* container, int row, int column)
      : Obstacle(0, container, row, column, TORTOISENEST_TYPE) {}
  void spitOn(const GemPtr& candidate) {  // the new tortoise, in its slot already
    playSound("snailSpit");
    throwItem("gems/tortoisebreak_00", candidate);
  }
  void remove() override { breakUp(); }
  void idle() override { stopPicture(); }
  bool isShuffled() const override { return false; }
};

}  // namespace game
