#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// One to five slabs; each hit takes one.
class Stone : public Obstacle {
 public:
  static constexpr Kind STONE_TYPE = "stone1", DOUBLE_STONE_TYPE = "stone2", TRIPLE_STONE_TYPE = "stone3",
                        QUAD_STONE_TYPE = "stone4", QUINT_STONE_TYPE = "stone5";

  Stone(Board* container, int row = 0, int column = 0, Kind type = STONE_TYPE)
      : Obstacle(0, container, row, column, type) {
    idleDelay = {18, 28};
  }
  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  double matchesLeft() const override { return int(Obstacle::matchesLeft()) * (type().back() - '0'); }

 protected:
  void playIdle() override;

 private:
  void chip();  // in the colour of the present stage
  std::shared_ptr<MovieClip> _glow;
};

}  // namespace game
