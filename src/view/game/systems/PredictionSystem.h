#pragma once

#include <array>
#include <string>
#include <string_view>

#include "platform/base/Value.h"
#include "view/game/systems/BoardSystem.h"
#include "view/game/systems/RequiredMatches.h"

namespace game {

// The difficulty steering. It chooses once an attempt whether to help, by how earlier ones went, and
// estimates on each stable board how much work the goals still need (PredictionSystemProgress.cpp).
// RefillSystem does the rest.
class PredictionSystem : public BoardSystem {
 public:
  using Value = platform::Value;
  static constexpr std::string_view RIG_MODE_REGULAR = "regular", RIG_MODE_EASY = "easy",
                                    RIG_MODE_DISABLED = "disabled";

  // Tables of the game data.
  inline static Value requiredMovesByTaskType, probabilityforPassedLevel, rig_IB_Levels;
  inline static double activateRigWhen = 0, stopRigAfterMatches = 5, stopEasyRigAfterMatches = 0,
                       startRigAfterMovesPercent = 0;
  inline static bool CHANGE_IB_LEVELS_FOR_EASY_RIG = false, CHANGE_IB_LEVELS_FOR_REGULAR_RIG = false;
  static void parseSegments(const Value& data);
  static void loadEndGameData(const Value& data);  // the same for the loop of known levels

  static std::string_view rigMode();
  static void rigMode(std::string_view mode);
  inline static std::string rigModeStats;  // how the latest choice came about, for quality assurance
  static bool getWinIn4MovesFlag() { return false; }

  explicit PredictionSystem(Board& board) : BoardSystem(board) {}

  void checkRigMode();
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

 private:
  double movesShare(int moves) const;
  double matchesShare(double matches) const { return matches / matchesRequired; }
  bool canBeHarder(const Gem& gem) const;

  RequiredMatches _matches{board};
};

}  // namespace game
