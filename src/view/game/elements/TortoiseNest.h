#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Sends out a new tortoise whenever it is hit.
class TortoiseNest : public Gem {
 public:
  static constexpr Kind TORTOISENEST_TYPE = "tortoisenest";
  TortoiseNest(Board* container, int row, int column) : Gem(0, container, row, column, TORTOISENEST_TYPE) {}

  void spitOn(const GemPtr& candidate);  // the new tortoise, in its slot already

  void remove() override;
  void idle() override;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  bool isShuffled() const override { return false; }
};

}  // namespace game
