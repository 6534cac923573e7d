#pragma once

#include <string_view>

#include "platform/display/Image.h"

namespace game {

// Lies along one side of a slot and keeps pieces from being swapped across it.
class Rope : public platform::Image {
 public:
  static constexpr std::string_view ROPE_TOP_TYPE = "ropeTop", ROPE_BOTTOM_TYPE = "ropeBottom",
                                    ROPE_LEFT_TYPE = "ropeLeft", ROPE_RIGHT_TYPE = "ropeRight";
  Rope(int row, int column, std::string_view type) : row(row), column(column), type(type) {}
  const int row, column;
  const std::string_view type;

 protected:
  void made() override;
};

}  // namespace game
