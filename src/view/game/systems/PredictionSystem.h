#pragma once

#include <array>
#include <string>
#include <string_view>

#include "platform/base/Value.h"
#include "view/game/systems/BoardSystem.h"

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
  static void loadEndGameData(const Value& data);

  static std::string_view rigMode();
  static void rigMode(std::string_view mode);
  inline static std::string rigModeStats;  // how the latest choice came about, for quality assurance
  static bool getWinIn4MovesFlag() { return false; }

  explicit PredictionSystem(Board& board) : BoardSystem(board) {}

  void checkRigMode();
  void calcRequiredMatches();  // when the board stands
  void calcGameProgress();
  void changeHardSpots();
  void calcFuuProgress();
  std::array<int, 5> countGemsWithButterfly() const;

  static constexpr double TOUGH_SPOTS_CHANGES_DIFF = 0.1;
  double movesProgress = 1, matchesProgress = 0;  // the shares that are left

 protected:
  void onDispose() override;
};

}  // namespace game
