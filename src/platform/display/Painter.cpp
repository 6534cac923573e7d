#include "platform/display/Painter.h"

#include <algorithm>

namespace platform {
namespace {

uint32_t premultiplied(uint32_t tint, double alpha) {
  double a = std::clamp(alpha, 0.0, 1.0);
  auto part = [&](int shift) { return uint32_t(((tint >> shift) & 255) * a + 0.5); };
  return uint32_t(a * 255 + 0.5) << 24 | part(0) << 16 | part(8) << 8 | part(16);
}

uint16_t share(double place) { return uint16_t(std::clamp(place, 0.0, 1.0) * 65535 + 0.5); }

Rect overlap(const Rect& a, const Rect& b) {
  double x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0, std::min(a.right(), b.right()) - x),
          std::max(0.0, std::min(a.bottom(), b.bottom()) - y)};
}

Rect boundsOf(std::span<const Polygon> pieces) {
  Hull hull;
  for (const Polygon& piece : pieces)
    for (Point p : piece) hull.add(p);
  return hull.rect();
}

double side(Point a, Point b, Point p) { return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x); }

// What of a convex shape lies inside a convex piece. `mix` finds a vertex between two.
template <class Vertex, class At, class Mix>
std::vector<Vertex> inside(std::vector<Vertex> shape, const Polygon& piece, At at, Mix mix) {
  double turn = 0;
  for (size_t i = 2; i < piece.size(); ++i) turn += side(piece[0], piece[i - 1], piece[i]);
  if (turn == 0) return {};
  std::vector<Vertex> cut;
  for (size_t i = 0; i < piece.size() && !shape.empty(); ++i) {
    Point a = piece[i], b = piece[(i + 1) % piece.size()];
    if (turn < 0) std::swap(a, b);
    cut.clear();
    for (size_t k = 0; k < shape.size(); ++k) {
      const Vertex &p = shape[k], &q = shape[(k + 1) % shape.size()];
      double sp = side(a, b, at(p)), sq = side(a, b, at(q));
      if (sp >= 0) cut.push_back(p);
      if ((sp < 0) != (sq < 0)) cut.push_back(mix(p, q, sp / (sp - sq)));
    }
    shape.swap(cut);
  }
  return shape.size() < 3 ? std::vector<Vertex>() : shape;
}

Point between(Point a, Point b, double t) { return a + (b - a) * t; }

}  // namespace

ColourMatrix operator*(const ColourMatrix& outer, const ColourMatrix& inner) {
  ColourMatrix made{};
  for (size_t row = 0; row < 3; ++row)
    for (size_t column = 0; column < 4; ++column) {
      float sum = column == 3 ? outer[row * 4 + 3] : 0;
      for (size_t k = 0; k < 3; ++k) sum += outer[row * 4 + k] * inner[k * 4 + column];
      made[row * 4 + column] = sum;
    }
  return made;
}

void Painter::begin(double width, double height, uint32_t background, bool keep) {
  _width = width, _height = height, _background = background, _keep = keep;
  _quads.clear();
  _batches.clear();
  _styles.assign(1, {});
  _clips.clear();
  _clips.push_back({{}, {0, 0, width, height}, true});
  _colours.clear();
  blend = Blend::normal;
}

Frame Painter::finish() {
  if (!_batches.empty()) _batches.back().count = uint32_t(_quads.size()) - _batches.back().first;
  return {_quads, _batches, _styles, _width, _height, _background, _keep};
}

uint8_t Painter::slot(const Texture* texture) {
  Blend wanted = blend == Blend::add ? Blend::normal : blend;  // adding needs only a flag
  if (!_batches.empty() && _batches.back().blend == wanted) {
    auto& textures = _batches.back().textures;
    for (int i = _slots - 1; i >= 0; --i)
      if (textures[size_t(i)] == texture) return uint8_t(i);
    if (_slots < _renderer.slots) {
      textures[size_t(_slots)] = texture;
      return uint8_t(_slots++);
    }
  }
  if (!_batches.empty()) _batches.back().count = uint32_t(_quads.size()) - _batches.back().first;
  _batches.push_back({uint32_t(_quads.size()), 0, wanted, {texture}});
  _slots = 1;
  return 0;
}

uint16_t Painter::style(const Ink& ink) {
  if (_colours.empty() && !ink.letters) return 0;
  Style wanted;
  if (!_colours.empty()) wanted.matrix = _colours.back();
  if (ink.letters) wanted.text = ink.text;
  for (size_t i = _styles.size(); i-- > 0;)
    if (_styles[i] == wanted) return uint16_t(i);
  if (_styles.size() == stylesPerFrame)
    return uint16_t(stylesPerFrame - 1);  // hundreds of different filters at once
  _styles.push_back(wanted);
  return uint16_t(_styles.size() - 1);
}

void Painter::emit(Point corner, Point a, Point b, Point uv, Point uvA, Point uvB, const Ink& ink,
                   bool triangle) {
  uint8_t place = slot(ink.texture);
  uint8_t flags = uint8_t((triangle ? Quad::triangle : 0) | (blend == Blend::add ? Quad::additive : 0) |
                          (ink.letters ? Quad::glyph : 0));
  _quads.push_back({float(corner.x),
                    float(corner.y),
                    float(a.x),
                    float(a.y),
                    float(b.x),
                    float(b.y),
                    {share(uv.x), share(uv.y), share(uvA.x), share(uvA.y), share(uvB.x), share(uvB.y)},
                    premultiplied(ink.tint, ink.alpha),
                    place,
                    flags,
                    style(ink)});
}

void Painter::box(const Matrix& m, const Rect& box, const Rect& uv, const Ink& ink) {
  Point corner = m({box.x, box.y}), a{m.a * box.width, m.b * box.width},
        b{m.c * box.height, m.d * box.height};
  const Clip& clip = _clips.back();
  double left = corner.x + std::min(a.x, 0.0) + std::min(b.x, 0.0),
         right = corner.x + std::max(a.x, 0.0) + std::max(b.x, 0.0);
  double top = corner.y + std::min(a.y, 0.0) + std::min(b.y, 0.0),
         bottom = corner.y + std::max(a.y, 0.0) + std::max(b.y, 0.0);
  const Rect& seen = clip.bounds;
  if (!(right > seen.x && left < seen.right() && bottom > seen.y && top < seen.bottom()))
    return;  // NaN is never seen
  bool whole = clip.rectangle && (_clips.size() == 1 || (left >= seen.x && right <= seen.right() &&
                                                         top >= seen.y && bottom <= seen.bottom()));
  if (whole) return emit(corner, a, b, {uv.x, uv.y}, {uv.right(), uv.y}, {uv.x, uv.bottom()}, ink, false);
  Vertex shape[] = {{corner, {uv.x, uv.y}},
                    {corner + a, {uv.right(), uv.y}},
                    {corner + a + b, {uv.right(), uv.bottom()}},
                    {corner + b, {uv.x, uv.bottom()}}};
  cut(shape, ink);
}

void Painter::triangle(const std::array<Point, 3>& corners, const std::array<Point, 3>& uv, const Ink& ink) {
  Vertex shape[] = {{corners[0], uv[0]}, {corners[1], uv[1]}, {corners[2], uv[2]}};
  cut(shape, ink);
}

void Painter::cut(std::span<const Vertex> shape, const Ink& ink) {
  const Clip& clip = _clips.back();
  Polygon bounds{{clip.bounds.x, clip.bounds.y},
                 {clip.bounds.right(), clip.bounds.y},
                 {clip.bounds.right(), clip.bounds.bottom()},
                 {clip.bounds.x, clip.bounds.bottom()}};
  std::span<const Polygon> pieces = clip.rectangle ? std::span<const Polygon>(&bounds, 1) : clip.pieces;
  for (const Polygon& piece : pieces) {
    auto left = inside(
        std::vector<Vertex>(shape.begin(), shape.end()), piece, [](const Vertex& v) { return v.at; },
        [](const Vertex& p, const Vertex& q, double t) {
          return Vertex{between(p.at, q.at, t), between(p.uv, q.uv, t)};
        });
    bool square = left.size() == 4 && (left[0].at + left[2].at - left[1].at - left[3].at).length() < 1e-6;
    if (square) {
      emit(left[0].at, left[1].at - left[0].at, left[3].at - left[0].at, left[0].uv, left[1].uv, left[3].uv,
           ink, false);
      continue;
    }
    for (size_t i = 2; i < left.size(); ++i)
      emit(left[0].at, left[i - 1].at - left[0].at, left[i].at - left[0].at, left[0].uv, left[i - 1].uv,
           left[i].uv, ink, true);
  }
}

void Painter::pushClip(const Matrix& matrix, std::span<const Polygon> pieces) {
  const Clip& outer = _clips.back();
  Clip clip;
  for (Polygon piece : pieces) {
    for (Point& p : piece) p = matrix(p);
    clip.pieces.push_back(std::move(piece));
  }
  bool straight = (matrix.b == 0 && matrix.c == 0) || (matrix.a == 0 && matrix.d == 0);
  clip.rectangle = false;
  if (straight && clip.pieces.size() == 1 && clip.pieces[0].size() == 4) {
    const Polygon& p = clip.pieces[0];
    clip.rectangle = (p[0].x == p[1].x || p[0].y == p[1].y) && (p[1].x == p[2].x || p[1].y == p[2].y) &&
                     (p[2].x == p[3].x || p[2].y == p[3].y) && (p[3].x == p[0].x || p[3].y == p[0].y);
  }
  clip.bounds = overlap(outer.bounds, boundsOf(clip.pieces));
  if (clip.rectangle && outer.rectangle) {
    clip.pieces.clear();
  } else {
    std::vector<Polygon> both;
    const Rect& r = outer.bounds;
    Polygon whole{{r.x, r.y}, {r.right(), r.y}, {r.right(), r.bottom()}, {r.x, r.bottom()}};
    std::span<const Polygon> around = outer.rectangle ? std::span<const Polygon>(&whole, 1) : outer.pieces;
    for (const Polygon& piece : clip.pieces)
      for (const Polygon& other : around)
        if (auto left = inside(
                piece, other, [](Point p) { return p; }, between);
            !left.empty())
          both.push_back(std::move(left));
    clip.pieces = std::move(both);
    clip.rectangle = false;
  }
  _clips.push_back(std::move(clip));
}

void Painter::pushColours(const ColourMatrix& matrix) {
  _colours.push_back(_colours.empty() ? matrix : _colours.back() * matrix);
}

}  // namespace platform
