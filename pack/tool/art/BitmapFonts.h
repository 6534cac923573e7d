#pragma once

#include "pack/tool/Baked.h"
#include "pack/tool/art/Drawings.h"
#include "pack/tool/art/Pictures.h"

namespace game {

// The counters' fonts "Merge Pro Bold1" to "4": thick digits in colour, as a picture in an atlas.
void addBitmapFonts(const std::vector<Picture>& pictures, Drawings& drawings);

// Where the digits stand in those pictures.
platform::Result<void> bakeBitmapFonts(Baked& baked);

}  // namespace game
