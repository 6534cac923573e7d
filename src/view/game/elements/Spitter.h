#pragma once

#include "util/Grid.h"
#include "view/game/elements/Gem.h"

namespace game {

// Shoots a net along its line at every fourth turn.
class Spitter : public Gem {
 public:
  // `phase`: its direction, 1 (up) to 8, clockwise.
  Spitter(Board* container, int row, int column, int phase = 1, int movesIdle = 2, bool rotated = true);

  void rotateMe(platform::Call<Spitter&> finishCallback);  // its turn
  Slot getCurrentDirection() const;                        // one step of its line

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  void idle() override {}
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }

 protected:
  void onDispose() override;
};

}  // namespace game
