#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// Knows the moves that the board holds, and shows one when the player hesitates.
class HintSystem : public BoardSystem {
 public:
  inline static HintSystem* instance = nullptr;
  explicit HintSystem(Board& board) : BoardSystem(board) {}

  bool hint(bool checkOnly = true, bool considerAimGem = false);  // whether there is a move
  void startHint();
  void hideHint();

 protected:
  void made() override;
  void onDispose() override;
};

}  // namespace game
