#pragma once

#include "util/Grid.h"
#include "view/game/elements/Gem.h"

namespace game {

// Flies to a piece and stings it away. The generator stays, and throws new ones when it is disturbed.
class Minion : public Gem {
 public:
  static constexpr Kind MINION_TYPE = "minion", MINION_GENERATOR_TYPE = "minionGenerator";
  Minion(Board* container, int row, int column, Kind minionType = MINION_TYPE, int minionsThrown = 0,
         double intelligence = 0)
      : Gem(0, container, row, column, minionType),
        intelligence(intelligence),
        minionsThrown(minionsThrown) {}

  const double intelligence;  // percent chance to aim at a special piece
  const int minionsThrown;
  std::optional<Slot> prevPos;  // where it came from; one that was thrown came from none

  void hit(int color = 0);
  bool canThrow();  // it was disturbed; asking forgets that
  void sting(platform::Call<const std::shared_ptr<Minion>&> onComplete);

  void remove() override;
  bool moveTo(int row, int column, Landed onComplete = {}, double time = 0, double delay = 0,
              platform::Ease ease = platform::ease::linear) override;
  void idle() override;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
};

}  // namespace game
