#pragma once

#include <vector>

#include "platform/assets/Region.h"
#include "platform/display/Node.h"

namespace platform {

// Filled outlines. Also serves as the mask of another node.
class Shape : public Node {
 public:
  void clear();
  // What is drawn from here on is filled with a colour, or with a picture that starts at (0, 0) and repeats
  // nothing.
  void fill(uint32_t colour, double alpha = 1);
  void fill(Region picture);
  void moveTo(Point p);  // begins an outline; the fill closes it by itself
  void lineTo(Point p);
  void rectangle(const Rect& rect, double radius = 0);
  void ellipse(const Rect& box);

  bool covers(Point local) const;              // whether any of the outlines holds the point
  const std::vector<Polygon>& pieces() const;  // of all outlines, each convex

 protected:
  void draw(Painter& painter, const Matrix& matrix, double alpha) override;
  void addPoints(Hull& hull, const Matrix& toSpace) const override;

 private:
  struct Outline {
    std::vector<Point> points;
    uint32_t colour;
    double alpha;
    Region picture;
    mutable size_t pieces = 0;  // how many of _pieces are its own
  };
  void corner(Point centre, double radiusX, double radiusY, double from);  // a quarter turn
  std::vector<Outline> _outlines;
  uint32_t _colour = 0;
  double _fillAlpha = 1;
  Region _picture;
  mutable std::vector<Polygon> _pieces;
  mutable bool _changed = false;
};

}  // namespace platform
