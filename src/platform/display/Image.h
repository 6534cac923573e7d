#pragma once

#include "platform/assets/Region.h"
#include "platform/display/Node.h"

namespace platform {

// A picture. Without one it draws nothing, has no size and does no harm.
class Image : public Node {
 public:
  explicit Image(Region region = {}) { this->region(std::move(region), false); }

  uint32_t tint = 0xffffff;  // multiplied with the picture's colours
  Rect shown{0, 0, 1, 1};    // the part of the picture that fills the image's box: crops, doesn't squeeze

  const Region& region() const { return _region; }
  // A new picture keeps the present size, unless there was none yet or it is to take its own.
  void region(Region region, bool keepSize = true);
  void takeOwnSize() { _width = _region.width, _height = _region.height; }

 protected:
  void draw(Painter& painter, const Matrix& matrix, double alpha) override;
  void addPoints(Hull& hull, const Matrix& toSpace) const override;

 private:
  Region _region;
  double _width = 0, _height = 0;
};

void addBox(Hull& hull, const Matrix& toSpace, double width,
            double height);  // nothing for a box without an area

}  // namespace platform
