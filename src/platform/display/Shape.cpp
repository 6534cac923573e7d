#include "platform/display/Shape.h"

#include <numbers>

namespace platform {
namespace {

double area(const std::vector<Point>& points) {
  double sum = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    Point a = points[i], b = points[(i + 1) % points.size()];
    sum += a.x * b.y - b.x * a.y;
  }
  return sum / 2;
}

// Cuts an outline into convex pieces, ear by ear.
std::vector<Polygon> convexPieces(std::vector<Point> points) {
  std::vector<Point> outline;
  for (Point p : points)
    if (outline.empty() || !(p == outline.back())) outline.push_back(p);
  if (outline.size() > 1 && outline.front() == outline.back()) outline.pop_back();
  if (outline.size() < 3 || area(outline) == 0) return {};
  if (area(outline) < 0) std::reverse(outline.begin(), outline.end());
  auto at = [&](size_t i) { return outline[i % outline.size()]; };
  bool convex = true;
  double turned = 0;
  for (size_t i = 0; i < outline.size(); ++i) {
    Point a = at(i + 1) - at(i), b = at(i + 2) - at(i + 1);
    double angle = std::atan2(a.x * b.y - a.y * b.x, a.x * b.x + a.y * b.y);
    if (angle < -1e-9) convex = false;
    turned += angle;
  }
  if (convex && turned < 2 * std::numbers::pi + 0.01) return {outline};
  std::vector<Polygon> pieces;
  while (outline.size() > 3) {
    size_t best = outline.size();
    for (size_t i = 0; i < outline.size() && best == outline.size(); ++i) {
      Point a = at(i + outline.size() - 1), b = at(i), c = at(i + 1);
      if (sideOf(a, b, c) <= 0) continue;
      bool free = true;
      for (Point p : outline)
        if (!(p == a) && !(p == b) && !(p == c) && sideOf(a, b, p) >= 0 && sideOf(b, c, p) >= 0 &&
            sideOf(c, a, p) >= 0)
          free = false;
      if (free) best = i;
    }
    if (best == outline.size()) best = 0;  // an outline that crosses itself: go on somehow
    pieces.push_back({at(best + outline.size() - 1), at(best), at(best + 1)});
    outline.erase(outline.begin() + ptrdiff_t(best));
  }
  pieces.push_back(outline);
  return pieces;
}

bool holds(const Polygon& piece, Point p) {
  bool left = false, right = false;
  for (size_t i = 0; i < piece.size(); ++i) {
    double s = sideOf(piece[i], piece[(i + 1) % piece.size()], p);
    left |= s > 0, right |= s < 0;
  }
  return !(left && right);
}

}  // namespace

void Shape::clear() {
  _outlines.clear();
  _changed = true;
}

void Shape::fill(uint32_t colour, double alpha) { _colour = colour, _fillAlpha = alpha, _picture = {}; }
void Shape::fill(Region picture) { _colour = 0xffffff, _fillAlpha = 1, _picture = std::move(picture); }

void Shape::moveTo(Point p) {
  _outlines.push_back({{p}, _colour, _fillAlpha, _picture});
  _changed = true;
}

void Shape::lineTo(Point p) {
  if (_outlines.empty()) return moveTo(p);
  _outlines.back().points.push_back(p);
  _changed = true;
}

void Shape::corner(Point centre, double radiusX, double radiusY, double from) {
  constexpr int steps = 10;
  for (int i = 0; i <= steps; ++i) {
    double angle = from + i * std::numbers::pi / 2 / steps;
    lineTo({centre.x + std::cos(angle) * radiusX, centre.y + std::sin(angle) * radiusY});
  }
}

void Shape::rectangle(const Rect& r, double radius) {
  radius = std::min({radius, r.width / 2, r.height / 2});
  constexpr double quarter = std::numbers::pi / 2;
  if (radius <= 0) {
    moveTo({r.x, r.y});
    for (Point p : {Point{r.right(), r.y}, {r.right(), r.bottom()}, {r.x, r.bottom()}}) lineTo(p);
    return;
  }
  moveTo({r.x, r.y + radius});
  corner({r.x + radius, r.y + radius}, radius, radius, 2 * quarter);
  corner({r.right() - radius, r.y + radius}, radius, radius, 3 * quarter);
  corner({r.right() - radius, r.bottom() - radius}, radius, radius, 0);
  corner({r.x + radius, r.bottom() - radius}, radius, radius, quarter);
}

void Shape::ellipse(const Rect& r) {
  Point centre{r.x + r.width / 2, r.y + r.height / 2};
  moveTo({r.right(), centre.y});
  for (int i = 0; i < 4; ++i) corner(centre, r.width / 2, r.height / 2, i * std::numbers::pi / 2);
}

const std::vector<Polygon>& Shape::pieces() const {
  if (std::exchange(_changed, false)) {
    _pieces.clear();
    for (const Outline& outline : _outlines) {
      auto pieces = convexPieces(outline.points);
      outline.pieces = pieces.size();
      _pieces.insert(_pieces.end(), pieces.begin(), pieces.end());
    }
  }
  return _pieces;
}

bool Shape::covers(Point local) const {
  return std::ranges::any_of(pieces(), [&](const Polygon& piece) { return holds(piece, local); });
}

void Shape::draw(Painter& painter, const Matrix& matrix, double alpha) {
  auto piece = pieces().begin();
  for (const Outline& outline : _outlines) {
    const Region& picture = outline.picture;
    Painter::Ink ink{picture.texture.get(), outline.colour, alpha * outline.alpha};
    auto uv = [&](Point p) {
      if (!picture) return Point();
      return Point{picture.uv.x + p.x / picture.width * picture.uv.width,
                   picture.uv.y + p.y / picture.height * picture.uv.height};
    };
    for (size_t i = 0; i < outline.pieces; ++i, ++piece)
      for (size_t k = 2; k < piece->size(); ++k) {
        Point a = (*piece)[0], b = (*piece)[k - 1], c = (*piece)[k];
        painter.triangle({matrix(a), matrix(b), matrix(c)}, {uv(a), uv(b), uv(c)}, ink);
      }
  }
}

void Shape::addPoints(Hull& hull, const Matrix& toSpace) const {
  for (const Outline& outline : _outlines)
    for (Point p : outline.points) hull.add(toSpace(p));
}

}  // namespace platform
