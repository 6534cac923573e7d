#include "platform/display/Box.h"

#include "platform/display/Image.h"

namespace platform {
namespace {

// The GPU mixes neighbouring pixels in a few hundred steps, so two a side would show as stripes.
constexpr int side = 16;

std::vector<uint32_t> mixed(const std::array<uint32_t, 4>& corners) {
  std::vector<uint32_t> pixels;
  for (int i = 0; i < side * side; ++i) {
    double right = double(i % side) / (side - 1), below = double(i / side) / (side - 1);
    double shares[] = {(1 - right) * (1 - below), right * (1 - below), (1 - right) * below, right * below};
    auto part = [&](int shift) {
      double sum = 0.5;
      for (size_t k = 0; k < 4; ++k) sum += (corners[k] >> shift & 255) * shares[k];
      return uint32_t(sum);
    };
    pixels.push_back(0xff000000 | part(0) << 16 | part(8) << 8 | part(16));
  }
  return pixels;
}

}  // namespace

void Box::draw(Painter& painter, const Matrix& matrix, double alpha) {
  Rect box{0, 0, _width, _height};
  if (_corners[0] == _corners[1] && _corners[0] == _corners[2] && _corners[0] == _corners[3])
    return painter.box(matrix, box, {}, {nullptr, _corners[0], alpha});
  Renderer& renderer = painter.renderer();
  if (!_gradient) _gradient = renderer.texture(side, side, Texture::Kind::colour, nullptr);
  if (_drawn != _corners || _restored != renderer.restored) renderer.fill(*_gradient, mixed(_corners).data());
  _drawn = _corners, _restored = renderer.restored;
  constexpr double half = 0.5 / side;
  painter.box(matrix, box, {half, half, 1 - 2 * half, 1 - 2 * half}, {_gradient.get(), 0xffffff, alpha});
}

void Box::addPoints(Hull& hull, const Matrix& toSpace) const { addBox(hull, toSpace, _width, _height); }

}  // namespace platform
