#pragma once

#include "pack/tool/Baked.h"
#include "pack/tool/Report.h"

namespace game {

// Makes every sound that pack/sounds.tsv lists, after the recipes here: the music as files of its own, all
// effects in one package.
void bakeSounds(const Path& pack, Baked& baked, Report& report);

}  // namespace game
