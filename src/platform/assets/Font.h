#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "platform/assets/Region.h"

namespace platform {

// One cell of a font's page. Offsets run from the pen and the line's top, in pixels at the font's baked size.
struct Glyph {
  float x = 0, y = 0, width = 0, height = 0;  // on the page, in its pixels
  float xOffset = 0, yOffset = 0, advance = 0;
};

// Letters on one page. With a `spread` they are distances, which serve every size, outline and glow; without
// one they are pictures (a bitmap font), tinted by the text's colour.
struct Font {
  std::string name;
  double size = 0, lineHeight = 0, base = 0, spread = 0;
  Region page;
  std::unordered_map<uint32_t, Glyph> glyphs;   // by code point; 0 stands in for missing letters
  std::unordered_map<uint64_t, float> kerning;  // by first << 32 | second

  const Glyph* glyph(uint32_t code) const {
    auto found = glyphs.find(code);
    if (found == glyphs.end()) found = glyphs.find(0);
    return found == glyphs.end() ? nullptr : &found->second;
  }
  double kern(uint32_t first, uint32_t second) const {
    auto found = kerning.find(uint64_t(first) << 32 | second);
    return found == kerning.end() ? 0 : found->second;
  }
};

}  // namespace platform
