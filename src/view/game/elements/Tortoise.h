#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// Takes two hits, in one move or in two that follow each other; else it puts its head out again.
class Tortoise : public Obstacle {
 public:
  static constexpr Kind TORTOISE_TYPE2 = "tortoise2", TORTOISE_TYPE1 = "tortoise1";
  static constexpr std::string_view ARMATURE_NAME = "tortoiseAnim";

  Tortoise(Board* container, int row, int column) : Obstacle(0, container, row, column, TORTOISE_TYPE2) {
    idleDelay = {0, 16};
  }
  bool justChanged = false;  // hid in this move

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  bool isMovable() const override { return true; }
  bool isBlocking() const override { return false; }
  bool isShuffled() const override { return false; }
  double matchesLeft() const override {
    return int(Obstacle::matchesLeft()) * (type() == TORTOISE_TYPE2 ? 2 : 1);
  }

 protected:
  void made() override;
  void playIdle() override;
};

}  // namespace game
