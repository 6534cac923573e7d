#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// A crate. It may be nailed shut, and then opens first.
class Blocker : public Obstacle {
 public:
  static constexpr Kind BLOCKER_TYPE = "blocker", BLOCKER_CLOSED_TYPE = "blockerClosed";

  Blocker(Board* container, int row = 0, int column = 0, Kind type = BLOCKER_TYPE)
      : Obstacle(0, container, row, column, type) {
    gemOffset = {1, -3};
  }
  void remove() override { breakUp(); }
  void idle() override { stopPicture(); }
  bool isMovable() const override { return state().empty(); }
  bool isBlocking() const override { return false; }
  bool isShuffled() const override { return false; }
  double matchesLeft() const override {
    return int(Obstacle::matchesLeft()) * (type() == BLOCKER_CLOSED_TYPE ? 2 : 1);
  }
};

}  // namespace game
