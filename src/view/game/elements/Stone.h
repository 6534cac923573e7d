#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// One to five slabs; each hit takes one.
class Stone : public Gem {
 public:
  static constexpr Kind STONE_TYPE = "stone1", DOUBLE_STONE_TYPE = "stone2", TRIPLE_STONE_TYPE = "stone3",
                        QUAD_STONE_TYPE = "stone4", QUINT_STONE_TYPE = "stone5";
  Stone(Board* container, int row = 0, int column = 0, Kind type = STONE_TYPE)
      : Gem(0, container, row, column, type) {}

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  void idle() override;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  double matchesLeft() const override;

 protected:
  void createChildren() override;
  void onDispose() override;
};

}  // namespace game
