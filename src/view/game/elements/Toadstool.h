#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Can be picked again and again.
class Toadstool : public Gem {
 public:
  static constexpr Kind TOADSTOOL_TYPE = "toadstool";
  Toadstool(Board* container, int row, int column) : Gem(0, container, row, column, TOADSTOOL_TYPE) {}

  void collect();
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }

 protected:
  void createChildren() override;
  void onDispose() override;
};

}  // namespace game
