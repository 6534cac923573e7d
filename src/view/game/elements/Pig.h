#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Jumps onto a piece that a goal wants, and eats it. Hits only stun it.
class Pig : public Gem {
 public:
  static constexpr Kind PIG_TYPE = "pig", PIG_TYPE2 = "pig2", PIG_STUN_TYPE = "pigstun";
  inline static int STUNS_NUMBER = 2;  // turns; the level's

  struct Eaten {
    std::string type;
    int color = 0;
  };
  Pig(Board* container, int row, int column, Kind type = PIG_TYPE, bool dontMoveAtFirst = false,
      std::optional<Eaten> eaten = {})
      : Gem(0, container, row, column, type), dontMoveAtFirst(dontMoveAtFirst), _eaten(std::move(eaten)) {}

  int stunCounter = 0;       // turns that it still sits out
  bool justStunned = false;  // in this move, whose turn doesn't count
  bool dontMoveAtFirst;
  void playHideAnimation();  // leaves its slot

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }

 protected:
  void onDispose() override;

 private:
  std::optional<Eaten> _eaten;
};

}  // namespace game
