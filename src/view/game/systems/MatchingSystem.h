#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// Finds what the board has to clear next: one match a call, or two special pieces that were swapped.
class MatchingSystem : public BoardSystem {
 public:
  inline static MatchingSystem* inst = nullptr;
  static constexpr std::string_view DIR_HORIZONTAL = "horizontal", DIR_VERTICAL = "vertical";
  explicit MatchingSystem(Board& board) : BoardSystem(board) {}

  bool tryMatching();        // true when it found something
  bool checkCombinations();  // the lines alone, without sounds and counting

  bool isComboExplosionInitiated = false;  // until any piece is disposed

 protected:
  void made() override;
  void onDispose() override;
};

}  // namespace game
