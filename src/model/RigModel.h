#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game {

class LevelVO;

// The difficulty steering's choice: once an attempt, whether to help, by how earlier ones went. What follows
// from it the board's PredictionSystem and RefillSystem do.
class RigModel {
 public:
  using Value = platform::Value;
  static constexpr std::string_view RIG_MODE_REGULAR = "regular", RIG_MODE_EASY = "easy",
                                    RIG_MODE_DISABLED = "disabled";

  // Tables of the game data.
  inline static Value probabilityforPassedLevel;
  inline static double activateRigWhen = 0;
  static void parseSegments(const Value& data);
  static void loadEndGameData(const Value& data);  // the same for the loop of known levels

  static std::string_view rigMode();
  static void rigMode(std::string_view mode);
  static bool isEasy() { return rigMode() == RIG_MODE_EASY; }
  static bool isOff() { return rigMode() == RIG_MODE_DISABLED; }
  static void checkRigMode(const LevelVO& level);  // chooses
  inline static std::string rigModeStats;          // how the latest choice came about, for quality assurance
  static bool getWinIn4MovesFlag() { return false; }
};

}  // namespace game
