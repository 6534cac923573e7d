#pragma once

#include <array>

#include "platform/display/Node.h"

namespace platform {

// A plain rectangle. It catches touches even when it is fully transparent.
class Box : public Node {
 public:
  Box(double width, double height, uint32_t colour = 0xffffff) : _width(width), _height(height) {
    this->colour(colour);
  }

  uint32_t colour() const { return _corners[0]; }
  void colour(uint32_t value) { _corners.fill(value); }
  // Upper left, upper right, lower left, lower right; they run into each other.
  void corners(const std::array<uint32_t, 4>& colours) { _corners = colours; }

 protected:
  void draw(Painter& painter, const Matrix& matrix, double alpha) override;
  void addPoints(Hull& hull, const Matrix& toSpace) const override;

 private:
  double _width, _height;
  std::array<uint32_t, 4> _corners{}, _drawn{};
  std::shared_ptr<Texture> _gradient;
  int _restored = 0;
};

}  // namespace platform
