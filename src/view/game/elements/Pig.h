#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// Jumps onto a piece that a goal wants, and eats it. Hits only stun it.
class Pig : public Obstacle {
 public:
  static constexpr Kind PIG_TYPE = "pig", PIG_TYPE2 = "pig2", PIG_STUN_TYPE = "pigstun";
  inline static int STUNS_NUMBER = 2;  // turns; the level's

  struct Eaten {
    std::string type;
    int color = 0;
  };
  Pig(Board* container, int row, int column, Kind type = PIG_TYPE, bool dontMoveAtFirst = false,
      std::optional<Eaten> eaten = {})
      : Obstacle(0, container, row, column, type),
        dontMoveAtFirst(dontMoveAtFirst),
        _eaten(std::move(eaten)) {}

  int stunCounter = 0;       // turns that it still sits out
  bool justStunned = false;  // in this move, whose turn doesn't count
  bool dontMoveAtFirst;
  void playHideAnimation();  // leaves its slot

  using Gem::type;
  void type(Kind value) override;        // "pig2" is only a look: it is awake again, and still "pig"
  void remove() override { dispose(); }  // at once, without a clip

 private:
  void showEating(platform::Container& picture);
  void showStunned(platform::Container& picture);
  std::optional<Eaten> _eaten;
};

}  // namespace game
