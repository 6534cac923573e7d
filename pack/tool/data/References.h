#pragma once

#include "pack/tool/data/Levels.h"
#include "pack/tool/data/Tables.h"

namespace game {

// Whether the finished game data of one build holds together: every key that the game reads is there, and
// whatever one table names stands in the other.
void checkReferences(const platform::Value& data, Build build, const Path& folder, Report& report);

}  // namespace game
