#pragma once

#include "pack/tool/Baked.h"

namespace game {

// The letters that all texts are drawn with, as distances of pixels from their edges: one page with all of
// them, and a small one that the web page begins with.
platform::Result<void> bakeFontPages(Baked& baked);

}  // namespace game
