#pragma once

#include <array>

#include "util/Grid.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Shoots a net along its line at every fourth turn.
class Spitter : public Obstacle {
 public:
  static constexpr std::array<Kind, 8> SPITTERS{"spitter1", "spitter2", "spitter3", "spitter4",
                                                "spitter5", "spitter6", "spitter7", "spitter8"};

  // `phase`: its direction, 1 (up) to 8, clockwise; anything else counts as 1. Each waits for three turns,
  // whatever the level says.
  Spitter(Board* container, int row, int column, int phase = 1, int movesIdle = 2, bool rotated = true);

  void rotateMe(platform::Call<Spitter&> finishCallback);  // its turn; it calls twice when it shoots
  Slot getCurrentDirection() const;                        // one step of its line

  using Gem::type;
  void type(Kind value) override;
  void remove() override { dispose(); }  // at once, without a clip
  void idle() override {}

 private:
  void showFilling();
  void shoot();

  const bool _rotated;
  int _direction;  // 0 to 7
  int _pause = 0;  // turns to wait
  std::shared_ptr<platform::Image> _stand;
};

}  // namespace game
