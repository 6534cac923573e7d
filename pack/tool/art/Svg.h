#pragma once

#include <map>
#include <mutex>
#include <optional>

#include "pack/tool/art/Bitmap.h"
#include "platform/base/Result.h"

namespace game {

enum class Fit {
  stretch,  // a picture of an atlas: fills its cell exactly
  cover,    // a full picture: what hangs over is cut, evenly at both sides
};

// A picture's own size: its width and height, or those of its view box.
platform::Result<Size> svgSize(const std::string& svg);

platform::Result<Bitmap> drawSvg(const std::string& svg, Size pixels, Fit fit);

// Keeps what copies of one drawing have in common, so that each size is rendered once.
class SharedRendering {
 public:
  platform::Result<Bitmap> draw(const std::string& svg, Size pixels, Fit fit);

 private:
  struct Rendered {
    std::once_flag once;
    std::optional<platform::Result<Bitmap>> bitmap;
  };
  std::mutex _mutex;
  std::map<std::pair<int, int>, Rendered> _sizes;
};

}  // namespace game
