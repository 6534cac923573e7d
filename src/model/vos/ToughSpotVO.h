#pragma once

#include <string>
#include <string_view>

namespace game {

// A slot that is hard to reach, with the weight that the difficulty steering gives it. Written
// "row,column,kind".
class ToughSpotVO {
 public:
  static constexpr std::string_view TOUGH_SPOT_EDGED = "ED";  // its weight is `edgedMultiplier`

  int row = 0, col = 0;
  std::string type;  // "2x" to "20x", "ED"
  double multiplier = 1, multiplierOriginal = 1;

  ToughSpotVO() = default;
  explicit ToughSpotVO(std::string_view data, double edgedMultiplier = 0);
  static std::string key(int row, int column) { return std::to_string(row) + ':' + std::to_string(column); }
};

}  // namespace game
