#include "platform/display/Image.h"

namespace platform {

void addBox(Hull& hull, const Matrix& toSpace, double width, double height) {
  if (!(width > 0 && height > 0)) return;
  for (Point p : {Point{0, 0}, {width, 0}, {width, height}, {0, height}}) hull.add(toSpace(p));
}

void Image::region(Region region, bool keepSize) {
  _region = std::move(region);
  if (!keepSize || _width == 0) takeOwnSize();
}

void Image::draw(Painter& painter, const Matrix& matrix, double alpha) {
  if (!_region || !(_region.width > 0 && _region.height > 0)) return;
  Painter::Ink ink{_region.texture.get(), tint, alpha};
  // A trimmed frame is smaller than its picture: both are stretched alike.
  double across = _width / _region.width, down = _height / _region.height;
  Rect box{_region.cell.x * across, _region.cell.y * down, _region.cell.width * across,
           _region.cell.height * down};
  Rect uv = _region.uv;
  if (!(shown == Rect{0, 0, 1, 1})) {
    box = {0, 0, _width, _height};
    uv = {uv.x + shown.x * uv.width, uv.y + shown.y * uv.height, uv.width * shown.width,
          uv.height * shown.height};
  }
  painter.box(matrix, box, uv, ink);
}

void Image::addPoints(Hull& hull, const Matrix& toSpace) const { addBox(hull, toSpace, _width, _height); }

}  // namespace platform
