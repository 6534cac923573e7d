#pragma once

#include "util/Grid.h"
#include "view/game/elements/Gem.h"

namespace game {

// Stands still until a match pushes it; then it runs and knocks down what is in its way.
class Bull : public Gem {
 public:
  static constexpr Kind BULL_TYPE = "bull";
  Bull(Board* container, int row, int column) : Gem(0, container, row, column, BULL_TYPE) {
    idleDelay = {2, 2};
  }

  Slot pushingGemPoint{0, 0};  // the piece that pushes it
  void rideTo(Slot destination, std::vector<GemPtr> burnedGems, int dirx);

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  void idle() override;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  bool isShuffled() const override { return false; }

 protected:
  void onDispose() override;
};

}  // namespace game
