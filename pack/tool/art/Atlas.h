#pragma once

#include "pack/tool/art/Bitmap.h"
#include "pack/tool/art/Pictures.h"
#include "platform/base/Result.h"

namespace game {

// Pixels that make one design unit: more can hardly be seen on any phone, and fill its memory.
constexpr double atlasScale = 1.5;

struct AtlasPicture {
  std::string name;
  Bitmap bitmap;
  Extent size;
  bool trim = false;
};

struct Atlas {
  Bitmap texture;
  std::string description;
};

// Puts the pictures on the smallest sheet they fit. `file` is the texture's name in the description.
platform::Result<Atlas> makeAtlas(const std::vector<AtlasPicture>& pictures, const std::string& file,
                                  double scale = atlasScale);

}  // namespace game
