#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Takes two hits, in one move or in two that follow each other; else it puts its head out again.
class Tortoise : public Gem {
 public:
  static constexpr Kind TORTOISE_TYPE2 = "tortoise2", TORTOISE_TYPE1 = "tortoise1";
  static constexpr std::string_view ARMATURE_NAME = "tortoiseAnim";
  Tortoise(Board* container, int row, int column) : Gem(0, container, row, column, TORTOISE_TYPE2) {
    idleDelay = {14, 24};
  }

  bool justChanged = false;  // hid in this move

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  void idle() override;
  bool isMovable() const override { return true; }
  bool isBlocking() const override { return false; }
  bool isShuffled() const override { return false; }
  double matchesLeft() const override;

 protected:
  void onDispose() override;
};

}  // namespace game
