#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// Knows the moves that the board holds, and shows one when the player hesitates.
class HintSystem : public BoardSystem {
 public:
  inline static HintSystem* instance = nullptr;
  explicit HintSystem(Board& board) : BoardSystem(board) {}

  bool hasMove() const { return !findMoves(false).empty(); }
  void hint();       // a move glows now
  void startHint();  // or when the player has hesitated for some seconds
  void hideHint();

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Move = std::vector<GemPtr>;             // the pieces that glow
  std::vector<Move> findMoves(bool all) const;  // else one is enough
  void clearHinted();

  Move _hintedGems;
  std::shared_ptr<platform::Tween> _timer;
};

}  // namespace game
