#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// Carries out the boosters that are used in play, and shuffles a board without a move.
class HelpersSystem : public BoardSystem {
 public:
  inline static HelpersSystem* instance = nullptr;
  explicit HelpersSystem(Board& board) : BoardSystem(board) {}

  bool checkReshuffle(
      bool considerAimGem = false);  // true: no move is left, and a shuffle comes or is offered
  bool dragonFlying() const;

 protected:
  void made() override;
  void onDispose() override;
};

}  // namespace game
