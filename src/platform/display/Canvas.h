#pragma once

#include <memory>

#include "platform/assets/Region.h"
#include "platform/display/Node.h"

namespace platform {

// A texture that parts of the tree are drawn into, once, to be shown as a picture. After a lost graphics
// context it is blank: its owner draws it anew.
class Canvas {
 public:
  Canvas(double width, double height, double pixelsPerUnit = 2);

  Region region() const { return _region; }  // none when the size was out of range
  void clear();
  // With `erase` the node cuts a hole in its shape.
  void draw(Node& node, const Matrix& matrix = {}, Blend blend = Blend::normal);

 private:
  Region _region;
  double _width, _height;
};

}  // namespace platform
