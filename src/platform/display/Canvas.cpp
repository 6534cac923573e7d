#include "platform/display/Canvas.h"

#include "platform/Machine.h"

namespace platform {

Canvas::Canvas(double width, double height, double pixelsPerUnit) : _width(width), _height(height) {
  int across = int(std::ceil(width * pixelsPerUnit)), down = int(std::ceil(height * pixelsPerUnit));
  _region = Region(machine().renderer->texture(across, down, Texture::Kind::colour, nullptr), pixelsPerUnit);
}

void Canvas::clear() {
  if (!_region) return;
  Painter painter(*machine().renderer);
  painter.begin(_width, _height);
  machine().renderer->draw(painter.finish(), *_region.texture);
}

void Canvas::draw(Node& node, const Matrix& matrix, Blend blend) {
  if (!_region) return;
  Painter painter(*machine().renderer);
  painter.begin(_width, _height, 0, true);
  painter.blend = blend;
  // The node's own place doesn't count, only the matrix.
  node.paint(painter, matrix * node.matrix().inverse(), 1);
  machine().renderer->draw(painter.finish(), *_region.texture);
}

}  // namespace platform
