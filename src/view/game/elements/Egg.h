#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// What a boss throws onto the board: in the way, and without a colour.
class Egg : public Gem {
 public:
  static constexpr Kind EGG_TYPE = "egg";
  Egg(Board* container, int row = 0, int column = 0) : Gem(0, container, row, column, EGG_TYPE) {
    gemOffset = {-5, 0};
    gemScale = 0.9;
  }

  using Gem::type;
  void type(Kind value) override;
  void idle() override {}
  bool isMovable() const override { return state().empty(); }
};

}  // namespace game
