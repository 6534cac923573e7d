#pragma once

#include "pack/tool/data/Levels.h"

namespace game {

// Tells what would break the level on the board, or make it impossible to win.
void checkLevel(const Level& level, Report& report);

}  // namespace game
