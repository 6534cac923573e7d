#pragma once

#include "pack/tool/art/Bitmap.h"
#include "platform/base/Result.h"

namespace game {

struct AtlasPicture {
  std::string name;
  Bitmap bitmap;
  bool trim = false;
};

struct Atlas {
  Bitmap texture;
  std::string description;
};

// Puts the pictures on the smallest sheet they fit. `file` is the texture's name in the description.
platform::Result<Atlas> makeAtlas(const std::vector<AtlasPicture>& pictures, const std::string& file,
                                  int scale);

}  // namespace game
