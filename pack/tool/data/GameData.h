#pragma once

#include "pack/tool/Baked.h"
#include "pack/tool/Report.h"
#include "pack/tool/art/Skeletons.h"

namespace game {

// Bakes pack/data into the data files of both builds. Nothing is written when something is
// wrong.
void bakeGameData(const Path& pack, const Skeletons& skeletons, const Path& out, Baked& baked,
                  Report& report);

// The settings, with the revisions of all that was baked.
void bakeConfig(const Path& pack, const Path& out, Report& report);

}  // namespace game
