#include "pack/tool/art/Packing.h"

#include <algorithm>
#include <cmath>

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>
#pragma GCC diagnostic pop

namespace game {
namespace {

constexpr int largest = 4096;

// The height that the cells take on a sheet of that width, 0 when they don't fit.
int place(std::vector<stbrp_rect>& cells, int width) {
  stbrp_context context;
  std::vector<stbrp_node> nodes(static_cast<size_t>(width));
  stbrp_init_target(&context, width, largest, nodes.data(), width);
  if (!stbrp_pack_rects(&context, cells.data(), static_cast<int>(cells.size()))) return 0;
  int height = 0;
  for (const stbrp_rect& cell : cells) height = std::max(height, cell.y + cell.h);
  return height;
}

}  // namespace

Size packCells(std::vector<Box>& cells) {
  std::vector<stbrp_rect> unplaced;
  int widest = 0;
  double area = 0;
  for (const Box& cell : cells) {
    unplaced.push_back({int(unplaced.size()), cell.width, cell.height});
    widest = std::max(widest, cell.width);
    area += double(cell.width) * cell.height;
  }
  Size best;
  for (int step = 0; step < 24; ++step) {
    int width = std::clamp(int(std::sqrt(area) * (.75 + step * .04)), widest, largest);
    auto attempt = unplaced;
    int height = place(attempt, width);
    if (height == 0 || (!best.none() && width * height >= best.width * best.height)) continue;
    best = {width, height};
    for (const stbrp_rect& cell : attempt) {
      cells[static_cast<size_t>(cell.id)].x = cell.x, cells[static_cast<size_t>(cell.id)].y = cell.y;
    }
  }
  return best;
}

}  // namespace game
