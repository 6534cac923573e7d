#pragma once

#include "core/utils/AlignUtil.h"

namespace game {

// Phones that are taller than 16 : 9 have round corners, a camera and a bar for gestures. On them texts and
// buttons keep away from both ends, and a level's bars are larger.
struct TallStage {
  static bool is() { return core::AlignUtil::STAGE_HEIGHT * 9 > core::AlignUtil::STAGE_WIDTH * 16; }
  static double margin() { return is() ? 0.04 * core::AlignUtil::STAGE_HEIGHT : 0; }  // at either end
};

}  // namespace game
