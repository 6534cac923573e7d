#pragma once

#include "pack/tool/Baked.h"
#include "pack/tool/Report.h"
#include "pack/tool/art/Skeletons.h"

namespace game {

// Bakes pack/data into the data files of both builds, and config.json. Nothing is written when something is
// wrong.
void bakeGameData(const Path& pack, const Skeletons& skeletons, const Path& out, Baked& baked,
                  Report& report);

}  // namespace game
