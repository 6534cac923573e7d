#pragma once

#include "pack/tool/Baked.h"
#include "pack/tool/Report.h"
#include "pack/tool/art/Pictures.h"

namespace game {

// Timeline clips: each folder of "clips" becomes a file with its pictures; "egl" is the bundle of the endless
// game.
void bakeClips(const std::vector<Path>& roots, const Path& table, const Path& tool, Baked& baked,
               Report& report);

// Particle definitions, which are there from the first frame.
void bakeParticles(const std::vector<Path>& roots, Baked& baked, Report& report);

// The clips and particles that the table lists and nobody made yet.
std::vector<Picture> missingClips(const std::vector<Path>& roots, const Path& table);

}  // namespace game
