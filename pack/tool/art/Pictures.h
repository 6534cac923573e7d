#pragma once

#include <algorithm>
#include <cmath>

#include "pack/tool/Table.h"
#include "pack/tool/art/Bitmap.h"

namespace game {

// In design units.
struct Extent {
  double width = 0, height = 0;
  bool none() const { return width == 0; }
  Size pixels(double scale) const {
    return {std::max(1, int(std::lround(width * scale))), std::max(1, int(std::lround(height * scale)))};
  }
  friend bool operator==(Extent, Extent) = default;
};

// One picture that the pack must hold.
struct Picture {
  std::string name, atlas;
  Extent phone, web;   // none where that build hasn't got it
  bool frame = false;  // of a sequence: its cell may be trimmed
  std::string where;   // file and line, for complaints
};

platform::Result<std::vector<Picture>> readPictures(const Path& table);

}  // namespace game
