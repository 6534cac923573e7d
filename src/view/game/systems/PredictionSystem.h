#pragma once

#include <array>

#include "platform/base/Value.h"
#include "view/game/systems/BoardSystem.h"
#include "view/game/systems/RequiredMatches.h"

namespace game {

// Estimates on each stable board how much work the goals still need, for the difficulty steering: RigModel
// has chosen whether to help, RefillSystem helps.
class PredictionSystem : public BoardSystem {
 public:
  using Value = platform::Value;

  // Tables of the game data.
  inline static Value requiredMovesByTaskType, rig_IB_Levels;
  inline static double stopRigAfterMatches = 5, stopEasyRigAfterMatches = 0, startRigAfterMovesPercent = 0;
  inline static bool CHANGE_IB_LEVELS_FOR_EASY_RIG = false, CHANGE_IB_LEVELS_FOR_REGULAR_RIG = false;

  explicit PredictionSystem(Board& board) : BoardSystem(board) {}

  void calcRequiredMatches();  // when the board stands
  void calcGameProgress();
  void changeHardSpots();  // the player is well ahead: slots that are hard to reach weigh more
  void calcFuuProgress();  // the moves have run out: would a few more have been enough?
  std::array<int, 5> countGemsWithButterfly() const;

  static constexpr double TOUGH_SPOTS_CHANGES_DIFF = 0.1;
  static constexpr int FUU_MOVES = 5;
  int matchesRequired = 0, matchesLeft = 0;       // at the start, and by now
  double movesProgress = 1, matchesProgress = 0;  // the shares that are left; without any work not a number
  double movesProgressFuu = 1, matchesProgressFuu = 1, matchesLeftFuu = 1;

 protected:
  void made() override;

 private:
  double movesShare(int moves) const;
  double matchesShare(double matches) const { return matches / matchesRequired; }
  bool canBeHarder(const Gem& gem) const;

  RequiredMatches _matches{board};
};

}  // namespace game
