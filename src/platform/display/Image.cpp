/*
 * Draws a picture as one box, on one of three ways: at its own size, cropped by `shown`, or
 * stretched to the image's box.
 */
#include "platform/display/Image.h"

namespace platform {

void addBox(Hull& hull, const Matrix& toSpace, double width, double height) {
  // Written as a negation so that NaN ends here too.
  if (!(width > 0 && height > 0)) return;
  for (Point p : {Point{0, 0}, {width, 0}, {width, height}, {0, height}}) hull.add(toSpace(p));
}

void Image::region(Region region, bool keepSize) {
  _region = std::move(region);
  if (!keepSize || _width == 0) _width = _region.width, _height = _region.height;
}

void Image::draw(Painter& painter, const Matrix& matrix, double alpha) {
  if (!_region) return;
  Painter::Ink ink{_region.texture.get(), tint, alpha};
  bool whole = shown.x == 0 && shown.y == 0 && shown.width == 1 && shown.height == 1;
  if (whole && _width == _region.width && _height == _region.height)
    return painter.box(matrix, _region.cell, _region.uv, ink);
  // Keeps the divisions below from meeting a zero.
  if (!(_region.width > 0 && _region.height > 0)) return;
  Rect uv = _region.uv;
  if (!whole) {
    // `shown` counts in parts of the picture: x 0.5 and width 0.5 of a uv from 0.5 to 1 give x
    // 0.75 and width 0.25.
    uv = {uv.x + shown.x * uv.width, uv.y + shown.y * uv.height, uv.width * shown.width,
          uv.height * shown.height};
    return painter.box(matrix, {0, 0, _width, _height}, uv, ink);
  }
  // A trimmed frame is smaller than its picture: both are stretched alike.
  double across = _width / _region.width, down = _height / _region.height;
  // A picture 100 wide in a box of 200 doubles its cell: x 10 and width 50 become 20 and 100.
  const Rect& cell = _region.cell;
  painter.box(matrix, {cell.x * across, cell.y * down, cell.width * across, cell.height * down}, uv, ink);
}

void Image::addPoints(Hull& hull, const Matrix& toSpace) const { addBox(hull, toSpace, _width, _height); }

}  // namespace platform
