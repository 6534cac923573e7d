#pragma once

#include "pack/tool/Files.h"
#include "pack/tool/Report.h"
#include "platform/base/Value.h"

namespace game {

// The table LOCALES: all texts by language. English comes first and says which texts there are, and which
// places to fill each has.
platform::Value readTexts(const Path& folder, Report& report);

}  // namespace game
