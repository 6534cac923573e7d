#include "pack/tool/art/Atlas.h"

#include <algorithm>
#include <cmath>
#include <pugixml.hpp>
#include <sstream>

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>
#pragma GCC diagnostic pop

using platform::Error;
using platform::Result;

namespace game {
namespace {

constexpr int largest = 4096;
constexpr int padding = 2;  // pixels that repeat the edge, so that neighbours don't shine in

// Places the cells on a sheet of that width; the height it took, 0 when it doesn't fit.
int place(std::vector<stbrp_rect>& cells, int width) {
  stbrp_context context;
  std::vector<stbrp_node> nodes(static_cast<size_t>(width));
  stbrp_init_target(&context, width, largest, nodes.data(), width);
  if (!stbrp_pack_rects(&context, cells.data(), static_cast<int>(cells.size()))) return 0;
  int height = 0;
  for (const stbrp_rect& cell : cells) height = std::max(height, cell.y + cell.h);
  return height;
}

// Tries sheets from narrow to wide and takes the smallest.
Size placeAll(std::vector<stbrp_rect>& cells) {
  int widest = 0;
  double area = 0;
  for (const stbrp_rect& cell : cells) {
    widest = std::max(widest, cell.w);
    area += double(cell.w) * cell.h;
  }
  Size best;
  std::vector<stbrp_rect> placed;
  for (int step = 0; step < 24; ++step) {
    int width = std::clamp(int(std::sqrt(area) * (.75 + step * .04)), widest, largest);
    auto attempt = cells;
    int height = place(attempt, width);
    if (height == 0 || (!best.none() && width * height >= best.width * best.height)) continue;
    best = {width, height};
    placed = attempt;
  }
  if (!best.none()) cells = placed;
  return best;
}

void copyPadded(const Bitmap& from, Box part, Bitmap& to, int x, int y) {
  for (int row = -padding; row < part.height + padding; ++row) {
    int sourceRow = part.y + std::clamp(row, 0, part.height - 1);
    for (int column = -padding; column < part.width + padding; ++column) {
      to.at(x + column, y + row) = from.at(part.x + std::clamp(column, 0, part.width - 1), sourceRow);
    }
  }
}

}  // namespace

Result<Atlas> makeAtlas(const std::vector<AtlasPicture>& pictures, const std::string& file, int scale) {
  std::vector<Box> parts;
  std::vector<stbrp_rect> cells;
  for (const AtlasPicture& picture : pictures) {
    Size size = picture.bitmap.size;
    Box part = picture.trim ? visiblePart(picture.bitmap) : Box{0, 0, size.width, size.height};
    cells.push_back({int(parts.size()), part.width + 2 * padding, part.height + 2 * padding});
    parts.push_back(part);
  }
  Size size = placeAll(cells);
  if (size.none()) return Error{file + ": the pictures don't fit into 4096 x 4096 pixels"};

  Atlas atlas{Bitmap(size), ""};
  pugi::xml_document document;
  auto root = document.append_child("TextureAtlas");
  root.append_attribute("imagePath") = file.c_str();
  root.append_attribute("scale") = scale;
  std::sort(cells.begin(), cells.end(), [](auto& a, auto& b) { return a.id < b.id; });
  for (const stbrp_rect& cell : cells) {
    const AtlasPicture& picture = pictures[static_cast<size_t>(cell.id)];
    Box part = parts[static_cast<size_t>(cell.id)];
    int x = cell.x + padding, y = cell.y + padding;
    copyPadded(picture.bitmap, part, atlas.texture, x, y);
    auto node = root.append_child("SubTexture");
    node.append_attribute("name") = picture.name.c_str();
    node.append_attribute("x") = x;
    node.append_attribute("y") = y;
    node.append_attribute("width") = part.width;
    node.append_attribute("height") = part.height;
    if (!picture.trim) continue;
    node.append_attribute("frameX") = -part.x;
    node.append_attribute("frameY") = -part.y;
    node.append_attribute("frameWidth") = picture.bitmap.size.width;
    node.append_attribute("frameHeight") = picture.bitmap.size.height;
  }
  std::ostringstream text;
  document.save(text, " ", pugi::format_indent | pugi::format_no_declaration);
  atlas.description = text.str();
  return atlas;
}

}  // namespace game
