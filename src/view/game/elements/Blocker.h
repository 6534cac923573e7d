#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// A crate. It may be nailed shut, and then opens first.
class Blocker : public Gem {
 public:
  static constexpr Kind BLOCKER_TYPE = "blocker", BLOCKER_CLOSED_TYPE = "blockerClosed";
  Blocker(Board* container, int row = 0, int column = 0, Kind type = BLOCKER_TYPE)
      : Gem(0, container, row, column, type) {
    gemOffset = {1, -3};
  }

  void remove() override;
  void idle() override;
  bool isMovable() const override { return state().empty(); }
  bool isBlocking() const override { return false; }
  bool isShuffled() const override { return false; }
  double matchesLeft() const override;
};

}  // namespace game
