#include "view/game/Frame.h"

#include <tuple>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "platform/display/Canvas.h"
#include "platform/display/Image.h"
#include "view/game/elements/Gem.h"

using namespace platform;

namespace game {
namespace {

std::shared_ptr<Image> picture(const std::string& name) {
  return make<Image>(Context::assetsManager().getTexture("frame/" + name));
}

// Adds a piece of the border beside a slot, where the layout wants it.
void addMargin(Container& to, int row, int column, const std::string& texture, const std::string& place) {
  auto piece = to.add(picture(texture));
  core::LayoutManager::apply(*piece, "Frame." + place);
  piece->x += column * Gem::GEM_SLOT_SIZE.x;
  piece->y += row * Gem::GEM_SLOT_SIZE.y;
  core::LayoutManager::roundParameters(*piece);
}

}  // namespace

void Frame::made() {
  Container::made();
  touchable = false;
  drawPicture();
  Context::assetsManager().on<&Frame::drawPicture>(AssetStore::TEXTURES_RESTORED, *this);
}

// Draws the tiles and the border into one picture.
void Frame::drawPicture() {
  removeAll(true);
  auto pieces = make<Container>();
  const Grid<SlotVO>& layout = _level->layout;
  for (auto [row, column] : slotsOf(layout))
    if (exists(row, column)) addSlot(*pieces, row, column);
  if (DRAW_MARGINS)
    for (auto [row, column] : slotsOf(layout))
      if (!exists(row, column)) addInnerCorners(*pieces, row, column);

  Rect box = pieces->bounds(nullptr);
  box = {std::floor(box.x), std::floor(box.y), std::ceil(box.width), std::ceil(box.height)};
  if (!box.empty()) {
    Canvas canvas(box.width, box.height);
    canvas.draw(*pieces, {1, 0, 0, 1, -box.x, -box.y});
    auto image = add(make<Image>(canvas.region()));
    image->x = box.x, image->y = box.y;
  }
  pieces->dispose();
}

void Frame::addSlot(Container& to, int row, int column) const {
  auto tile = to.add(picture((row + column) % 2 ? "boardBackLight" : "boardBack"));
  tile->x = column * Gem::GEM_SLOT_SIZE.x;
  tile->y = row * Gem::GEM_SLOT_SIZE.y;
  if (!DRAW_MARGINS) return;

  bool left = !exists(row, column - 1), right = !exists(row, column + 1), top = !exists(row - 1, column),
       bottom = !exists(row + 1, column);
  auto margin = [&](bool wanted, const char* texture, const char* place) {
    if (wanted) addMargin(to, row, column, texture, place);
  };
  margin(left, "verticalEdge", "leftMargin");
  margin(right, "verticalEdge", "rightMargin");
  margin(top, "horizontalEdge", "topMargin");
  margin(bottom, "horizontalEdge", "bottomMargin");
  margin(left && top, "exteriorCorner", "topLeftCorner");
  margin(left && bottom, "exteriorCorner", "bottomLeftCorner");
  margin(right && top, "exteriorCorner", "topRightCorner");
  margin(right && bottom, "exteriorCorner", "bottomRightCorner");
}

void Frame::addInnerCorners(Container& to, int row, int column) const {
  for (auto [down, across, place] : {std::tuple(-1, -1, "topLeftIntCorner"),
                                     {-1, 1, "topRightIntCorner"},
                                     {1, -1, "bottomLeftIntCorner"},
                                     {1, 1, "bottomRightIntCorner"}})
    if (exists(row + down, column) && exists(row, column + across))
      addMargin(to, row, column, "interiorCorner", place);
}

// The frame is at least as large as the board, also when its pictures are missing.
void Frame::addPoints(Hull& hull, const Matrix& toSpace) const {
  Container::addPoints(hull, toSpace);
  for (auto [row, column] : slotsOf(_level->layout))
    if (exists(row, column))
      for (Point corner : {Point{0, 0}, {1, 0}, {0, 1}, {1, 1}})
        hull.add(
            toSpace({(column + corner.x) * Gem::GEM_SLOT_SIZE.x, (row + corner.y) * Gem::GEM_SLOT_SIZE.y}));
}

}  // namespace game
