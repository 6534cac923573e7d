#pragma once

#include "pack/tool/Files.h"

namespace game {

// The page of letters that all texts are drawn with: how far each pixel is from the letter's edge.
platform::Result<void> bakeFontPage(const Path& out);

}  // namespace game
