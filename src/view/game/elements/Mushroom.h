#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// Shrinks hit by hit; at last it turns to stone and plants a new one.
class Mushroom : public Obstacle {
 public:
  static constexpr Kind MUSHROOM3_TYPE = "mushroom3", MUSHROOM2_TYPE = "mushroom2",
                        MUSHROOM1_TYPE = "mushroom1", MUSHROOMST_TYPE = "mushroom0";

  Mushroom(Board* container, int row, int column, Kind type = MUSHROOM3_TYPE)
      : Obstacle(0, container, row, column, type) {
    idleDelay = {0, 16};
  }
  bool immortal = false;  // the stone: matches beside don't hit it

  void transformToStone(const std::shared_ptr<Mushroom>& candidate);  // the new one, or null
  using Gem::type;
  void type(Kind value) override;
  void remove() override;

 protected:
  void made() override;

 private:
  void showStage();
};

}  // namespace game
