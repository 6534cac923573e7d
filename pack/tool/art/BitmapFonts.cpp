#include "pack/tool/art/BitmapFonts.h"

#include <cmath>
#include <cstdio>

#include "pack/tool/art/Atlas.h"
#include "pack/tool/art/Typeface.h"

using platform::Result;

namespace game {
namespace {

struct Style {
  const char *name, *top, *bottom, *rim;
};

constexpr Style styles[] = {
    {"Merge Pro Bold1", "#fffdf0", "#ffe6ad", "#5a2a08"},
    {"Merge Pro Bold2", "#ffffff", "#e4f7d4", "#22640f"},
    {"Merge Pro Bold3", "#fff3a0", "#ffb21e", "#7a3a08"},
    {"Merge Pro Bold4", "#ffffff", "#ffeccb", "#6b3410"},
};

// In units of the picture, which is 256 x 128.
constexpr const char letters[] = "0123456789-/:x+.,%";
constexpr int perRow = 7, cellWidth = 36, cellHeight = 42, base = 34;
constexpr double size = 36, fat = .035, rim = 3;

std::string drawing(const Style& style) {
  std::string svg = R"svg(<svg viewBox="0 0 256 128"><defs>)svg";
  char text[400];
  std::snprintf(
      text, sizeof text,
      R"svg(<linearGradient id="f" gradientUnits="userSpaceOnUse" x1="0" y1="-27" x2="0" y2="0">)svg"
      R"svg(<stop offset=".2" stop-color="%s"/><stop offset="1" stop-color="%s"/></linearGradient></defs>)svg",
      style.top, style.bottom);
  svg += text;
  for (int i = 0; letters[i]; ++i) {
    std::snprintf(text, sizeof text,
                  R"svg(<g data-text="%c" data-size="%g" data-fat="%g" data-rim="%s" data-rim-width="%g" )svg"
                  R"svg(fill="url(#f)" transform="translate(%d %d)"/>)svg",
                  letters[i], size, fat, style.rim, rim, i % perRow * cellWidth + cellWidth / 2,
                  i / perRow * cellHeight + base);
    svg += text;
  }
  return svg + "</svg>";
}

std::string description(const Style& style) {
  const Typeface& font = Typeface::ofThisThread();
  char text[300];
  std::snprintf(text, sizeof text,
                "<font name=\"%s\" size=\"%g\" lineHeight=\"%g\" base=\"%g\" spread=\"0\" page=\"%s\">\n",
                style.name, size * atlasScale, cellHeight * atlasScale, base * atlasScale, style.name);
  std::string xml = text;
  auto add = [&](int code, int x, int y, int width, double offset, double advance) {
    std::snprintf(
        text, sizeof text,
        "<char id=\"%d\" x=\"%g\" y=\"%g\" width=\"%g\" height=\"%g\" xoffset=\"%.2f\" yoffset=\"0\" "
        "xadvance=\"%.2f\"/>\n",
        code, x * atlasScale, y * atlasScale, width * atlasScale, cellHeight * atlasScale,
        offset * atlasScale, advance * atlasScale);
    xml += text;
  };
  for (int i = 0; letters[i]; ++i) {
    // The letter stands in the middle of its cell. Its rim may touch the neighbour's, not cover it.
    double width = font.letter(font.glyph(uint32_t(letters[i]))).advance * size;
    double room = 2 * fat * size + rim;
    add(letters[i], i % perRow * cellWidth, i / perRow * cellHeight, cellWidth,
        (width + room - cellWidth) / 2, width + room);
  }
  add(' ', 0, 0, 0, 0, size * .3);
  return xml + "</font>\n";
}

}  // namespace

void addBitmapFonts(const std::vector<Picture>& pictures, Drawings& drawings) {
  for (const Style& style : styles) {
    for (const Picture& picture : pictures) {
      if (picture.name != style.name) continue;
      auto svg = std::make_shared<std::string>(drawing(style));
      drawings.add(picture.atlas + "/" + picture.name, {"the font " + picture.name, svg});
    }
  }
}

Result<void> bakeBitmapFonts(Baked& baked) {
  for (size_t i = 0; i < std::size(styles); ++i) {
    std::string name = "MergeProBitmap" + std::to_string(i + 1) + ".fnt";
    if (auto done = baked.write("fonts", "embed/" + name, description(styles[i])); !done) return done;
  }
  return {};
}

}  // namespace game
