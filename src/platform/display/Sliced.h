#pragma once

#include "platform/assets/Region.h"
#include "platform/display/Node.h"

namespace platform {

// A picture whose corners keep their size while its middle is stretched. Its width and height are its box's,
// not its scale's.
class NineSlice : public Node {
 public:
  // `grid`: the part in the middle, in the picture's units.
  NineSlice(Region region, Rect grid);

  using Node::height;
  using Node::width;
  double width() const override { return _width * std::fabs(scaleX); }
  double height() const override { return _height * std::fabs(scaleY); }
  void width(double value) override { _width = std::max(value, 0.0) / unit(scaleX); }
  void height(double value) override { _height = std::max(value, 0.0) / unit(scaleY); }
  Goal goal(std::string_view property, double value) override;

  const Region& region() const { return _region; }
  const Rect& grid() const { return _grid; }
  void region(Region region) { _region = std::move(region); }

  uint32_t tint = 0xffffff;

 protected:
  void draw(Painter& painter, const Matrix& matrix, double alpha) override;
  void addPoints(Hull& hull, const Matrix& toSpace) const override;

 private:
  Region _region;
  Rect _grid;
  double _width, _height;
};

// Two ends that keep their size and a middle that is stretched, level or upright.
class ThreeSlice : public NineSlice {
 public:
  enum class Direction { level, upright };
  // The first end's length, then the middle's, in the picture's units.
  ThreeSlice(Region region, double first, double middle, Direction direction = Direction::level)
      : NineSlice(region, direction == Direction::level ? Rect{first, 0, middle, region.height}
                                                        : Rect{0, first, region.width, middle}) {}
};

}  // namespace platform
