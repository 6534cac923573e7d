#pragma once

#include <vector>

#include "pack/tool/art/Bitmap.h"

namespace game {

// Gives each cell its place on the smallest sheet that holds them all; none when even 4096 x 4096 doesn't.
Size packCells(std::vector<Box>& cells);

}  // namespace game
