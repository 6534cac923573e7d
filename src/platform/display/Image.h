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
  // A new picture fills the image's present box. Without one yet, or without `keepSize`, the image takes the
  // picture's size.
  void region(Region region, bool keepSize = true);

 protected:
  void draw(Painter& painter, const Matrix& matrix, double alpha) override;
  void addPoints(Hull& hull, const Matrix& toSpace) const override;

 private:
  Region _region;
  double _width = 0, _height = 0;
};

// Adds the box's corners; none when it has no area.
void addBox(Hull& hull, const Matrix& toSpace, double width, double height);

}  // namespace platform
