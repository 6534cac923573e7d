#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace platform {

struct Point {
  double x = 0, y = 0;
  friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
  friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
  friend Point operator*(Point a, double by) { return {a.x * by, a.y * by}; }
  friend bool operator==(Point, Point) = default;
  double length() const { return std::hypot(x, y); }
};

// Above 0 when p lies to the right of the way from a to b, y growing downwards.
inline double sideOf(Point a, Point b, Point p) {
  return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x);
}

struct Rect {
  double x = 0, y = 0, width = 0, height = 0;
  double right() const { return x + width; }
  double bottom() const { return y + height; }
  bool empty() const { return !(width > 0 && height > 0); }
  bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
  friend bool operator==(const Rect&, const Rect&) = default;
};

// The smallest rectangle around the points that it was given.
class Hull {
 public:
  void add(Point p) {
    _left = std::min(_left, p.x), _right = std::max(_right, p.x);
    _top = std::min(_top, p.y), _bottom = std::max(_bottom, p.y);
  }
  bool empty() const { return _left > _right; }
  Rect rect() const { return empty() ? Rect{} : Rect{_left, _top, _right - _left, _bottom - _top}; }

 private:
  static constexpr double far = std::numeric_limits<double>::infinity();
  double _left = far, _top = far, _right = -far, _bottom = -far;
};

// (x, y) becomes (a x + c y + tx, b x + d y + ty).
struct Matrix {
  double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  Point operator()(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // Applies `m` first, then this matrix.
  Matrix operator*(const Matrix& m) const {
    return {a * m.a + c * m.b, b * m.a + d * m.b,        a * m.c + c * m.d,
            b * m.c + d * m.d, a * m.tx + c * m.ty + tx, b * m.tx + d * m.ty + ty};
  }
  double determinant() const { return a * d - b * c; }
  // A matrix that flattens everything has none: then all points go to (0, 0).
  Matrix inverse() const {
    double det = determinant();
    if (det == 0 || !std::isfinite(det)) return {0, 0, 0, 0, 0, 0};
    return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
  }
  friend bool operator==(const Matrix&, const Matrix&) = default;
};

}  // namespace platform
