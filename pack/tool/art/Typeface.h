#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/base/Geometry.h"

namespace game {

// The game's font as outlines. Lengths are shares of the letters' size, y grows downwards, the baseline is at
// 0.
class Typeface {
 public:
  struct Curve {
    platform::Point from, control1, control2, to;
    bool first;  // of its contour
  };
  struct Letter {
    std::vector<Curve> curves;
    double advance = 0;
  };
  struct Placed {
    unsigned glyph;
    double x, advance;
  };

  // Each thread has its own, since the libraries below don't like to be shared.
  static Typeface& ofThisThread();

  double ascent() const;
  double descent() const;
  // 0 when the font lacks the letter.
  unsigned glyph(uint32_t code) const;
  Letter letter(unsigned glyph) const;
  // The glyphs of a line, kerned.
  std::vector<Placed> line(const std::string& utf8) const;
  // By how much the second letter moves when it follows the first.
  double kerning(uint32_t first, uint32_t second) const;

 private:
  Typeface();
  ~Typeface();

  struct Handles;
  Handles* _font;
};

}  // namespace game
