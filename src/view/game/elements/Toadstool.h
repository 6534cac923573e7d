#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// Can be picked again and again.
class Toadstool : public Obstacle {
 public:
  static constexpr Kind TOADSTOOL_TYPE = "toadstool";

  Toadstool(Board* container, int row, int column) : Obstacle(0, container, row, column, TOADSTOOL_TYPE) {
    gemScale = 1.35;
  }
  void collect();

 private:
  void reset();          // grows anew
  bool _picked = false;  // and not grown again yet
};

}  // namespace game
