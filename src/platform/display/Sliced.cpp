#include "platform/display/Sliced.h"

#include "platform/display/Image.h"

namespace platform {

NineSlice::NineSlice(Region region, Rect grid)
    : _region(std::move(region)), _grid(grid), _width(_region.width), _height(_region.height) {}

Goal NineSlice::goal(std::string_view property, double value) {
  if (property == "width") return {&_width, value / unit(scaleX)};
  if (property == "height") return {&_height, value / unit(scaleY)};
  return Node::goal(property, value);
}

void NineSlice::draw(Painter& painter, const Matrix& matrix, double alpha) {
  if (!_region || !(_region.width > 0 && _region.height > 0)) return;
  struct Part {
    double from, size, uvFrom, uvSize;
  };
  // Ends that don't fit together shrink in proportion.
  auto parts = [](double size, double whole, double from, double middle, double uvFrom, double uvSize) {
    double ends = whole - middle, shrink = ends > size && ends > 0 ? size / ends : 1;
    double first = from * shrink, last = (ends - from) * shrink, share = uvSize / whole;
    return std::array<Part, 3>{
        {{0, first, uvFrom, from * share},
         {first, size - first - last, uvFrom + from * share, middle * share},
         {size - last, last, uvFrom + (from + middle) * share, (ends - from) * share}}};
  };
  auto columns = parts(_width, _region.width, _grid.x, _grid.width, _region.uv.x, _region.uv.width);
  auto rows = parts(_height, _region.height, _grid.y, _grid.height, _region.uv.y, _region.uv.height);
  Painter::Ink ink{_region.texture.get(), tint, alpha};
  for (const Part& row : rows)
    for (const Part& column : columns)
      if (row.size > 0 && column.size > 0)
        painter.box(matrix, {column.from, row.from, column.size, row.size},
                    {column.uvFrom, row.uvFrom, column.uvSize, row.uvSize}, ink);
}

void NineSlice::addPoints(Hull& hull, const Matrix& toSpace) const { addBox(hull, toSpace, _width, _height); }

}  // namespace platform
