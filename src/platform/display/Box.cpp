#include "platform/display/Box.h"

#include "platform/display/Image.h"

namespace platform {

void Box::draw(Painter& painter, const Matrix& matrix, double alpha) {
  Rect box{0, 0, _width, _height};
  if (_corners[0] == _corners[1] && _corners[0] == _corners[2] && _corners[0] == _corners[3])
    return painter.box(matrix, box, {}, {nullptr, _corners[0], alpha});
  // Four pixels, stretched: the GPU mixes them.
  if (!_gradient || _drawn != _corners) {
    std::array<uint32_t, 4> pixels;
    for (size_t i = 0; i < 4; ++i)
      pixels[i] = 0xff000000 | (_corners[i] & 255) << 16 | (_corners[i] & 0xff00) | _corners[i] >> 16;
    if (_gradient)
      painter.renderer().fill(*_gradient, pixels.data());
    else
      _gradient = painter.renderer().texture(2, 2, Texture::Kind::colour, pixels.data());
    _drawn = _corners;
  }
  painter.box(matrix, box, {0.25, 0.25, 0.5, 0.5}, {_gradient.get(), 0xffffff, alpha});
}

void Box::addPoints(Hull& hull, const Matrix& toSpace) const { addBox(hull, toSpace, _width, _height); }

}  // namespace platform
