#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// Knows the moves that the board holds, and shows one when the player hesitates.
class HintSystem : public BoardSystem {
 public:
  inline static HintSystem* instance = nullptr;
  explicit HintSystem(Board& board) : BoardSystem(board) {}

  // Whether there is a move. Unless it is only a check, one of them glows.
  bool hint(bool checkOnly = true, bool considerAimGem = false);
  void startHint();
  void hideHint();

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Move = std::vector<GemPtr>;  // the pieces that glow
  std::vector<Move> findMoves(bool all, bool considerAimGem) const;
  void clearHinted();

  Move _hintedGems;
  std::shared_ptr<platform::Tween> _timer;
};

}  // namespace game
