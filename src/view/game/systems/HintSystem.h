#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// Knows the moves that the board holds, and shows one when the player hesitates.
class HintSystem : public BoardSystem {
 public:
  inline static HintSystem* instance = nullptr;
  explicit HintSystem(Board& board) : BoardSystem(board) {}

  // Whether there is a move. One of them glows now, unless it is only a check, or one that takes the animals'
  // aims for pieces.
  bool hint(bool checkOnly = true, bool considerAimGem = false);
  void startHint();  // a move glows when the player has hesitated for some seconds
  void hideHint();

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Move = std::vector<GemPtr>;                                  // the pieces that glow
  std::vector<Move> findMoves(bool all, bool considerAimGem) const;  // unless all: one is enough
  void clearHinted();

  Move _hintedGems;
  std::shared_ptr<platform::Tween> _timer;
};

}  // namespace game
