#pragma once

#include <algorithm>

#include "controller/Context.h"
#include "core/utils/AlignUtil.h"

namespace game {

// A phone on its side, and most windows on a desktop. There a level's animals stand in a column at the right
// edge, beside the board.
struct WideStage {
  static bool is() {
    return Context::isMobile() && core::AlignUtil::STAGE_WIDTH >= core::AlignUtil::STAGE_HEIGHT;
  }

  // The left edge of what stands in the middle, or as near to it as the animals allow.
  static double leftOf(double width) {
    double right =
        std::min((core::AlignUtil::STAGE_WIDTH + width) / 2, core::AlignUtil::STAGE_WIDTH - ANIMALS);
    return right - width;
  }

  static constexpr double ANIMALS = 200;  // the column's width
};

}  // namespace game
