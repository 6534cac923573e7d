#pragma once

#include <string>

#include "pack/tool/Files.h"
#include "pack/tool/Report.h"

namespace game {

// Names the texts that their places can't hold, one a line: cut, much smaller than meant, or a button's in
// two lines. Which text stands where follows from the views' code, so that nobody keeps a list. A text that
// reaches its place through a variable isn't seen.
std::string listTight(const Path& project, Report& report);

}  // namespace game
