#include "pack/tool/art/Atlas.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "pack/tool/art/Packing.h"

using platform::Error;
using platform::Result;

namespace game {
namespace {

constexpr int padding = 2;  // pixels that repeat the edge, so that neighbours don't shine in

void copyPadded(const Bitmap& from, Box part, Bitmap& to, int x, int y) {
  for (int row = -padding; row < part.height + padding; ++row) {
    int sourceRow = part.y + std::clamp(row, 0, part.height - 1);
    for (int column = -padding; column < part.width + padding; ++column) {
      to.at(x + column, y + row) = from.at(part.x + std::clamp(column, 0, part.width - 1), sourceRow);
    }
  }
}

}  // namespace

Result<Atlas> makeAtlas(const std::vector<AtlasPicture>& pictures, const std::string& file, double scale) {
  std::vector<Box> parts;
  std::vector<Box> cells;
  for (const AtlasPicture& picture : pictures) {
    Size size = picture.bitmap.size;
    Box part = picture.trim ? visiblePart(picture.bitmap) : Box{0, 0, size.width, size.height};
    cells.push_back({0, 0, part.width + 2 * padding, part.height + 2 * padding});
    parts.push_back(part);
  }
  Size size = packCells(cells);
  if (size.none()) return Error{file + ": the pictures don't fit into 4096 x 4096 pixels"};

  Atlas atlas{Bitmap(size), ""};
  pugi::xml_document document;
  auto root = document.append_child("TextureAtlas");
  root.append_attribute("imagePath") = file.c_str();
  root.append_attribute("scale") = scale;
  for (size_t i = 0; i < pictures.size(); ++i) {
    const AtlasPicture& picture = pictures[i];
    Box part = parts[i];
    int x = cells[i].x + padding, y = cells[i].y + padding;
    copyPadded(picture.bitmap, part, atlas.texture, x, y);
    auto node = root.append_child("SubTexture");
    node.append_attribute("name") = picture.name.c_str();
    node.append_attribute("x") = x;
    node.append_attribute("y") = y;
    node.append_attribute("width") = part.width;
    node.append_attribute("height") = part.height;
    auto [width, height] = picture.bitmap.size;
    if (picture.size.width * scale != width) node.append_attribute("unitWidth") = picture.size.width;
    if (picture.size.height * scale != height) node.append_attribute("unitHeight") = picture.size.height;
    if (!picture.trim) continue;
    node.append_attribute("frameX") = -part.x;
    node.append_attribute("frameY") = -part.y;
    node.append_attribute("frameWidth") = width;
    node.append_attribute("frameHeight") = height;
  }
  std::ostringstream text;
  document.save(text, " ", pugi::format_indent | pugi::format_no_declaration);
  atlas.description = text.str();
  return atlas;
}

}  // namespace game
