#pragma once

#include <memory>
#include <string>

#include "platform/base/Result.h"

namespace game {

// The game's font as outlines: words in pictures are drawn with it.
class Lettering {
 public:
  struct Line {
    std::string path;  // SVG path data, the pen starts at (0, 0) on the baseline
    double width = 0;
  };
  // `spacing` is added after each letter. The same from any thread.
  static Line line(const std::string& utf8, double size, double spacing);
};

}  // namespace game
