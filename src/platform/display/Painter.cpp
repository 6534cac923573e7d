/*
 * Collects a frame as one list of quads, split into batches that the renderer can draw with one
 * blend, one group of styles and a limited number of textures. `box` writes a quad at once when
 * the clip needn't cut it; other shapes go through `cut`, which keeps the parts inside the clip.
 * Both get their quad from `next`, which opens a new batch through `slot` when needed. Clips and
 * colours are stacks whose top already includes all below it. Everything is valid from `begin` to
 * `finish`, and the next `begin` starts over.
 */
#include "platform/display/Painter.h"

#include <algorithm>
#include <cstring>
#include <utility>

namespace platform {
namespace {

// An x and a y, on which the processor works at once.
using Pair = double __attribute__((vector_size(16)));
using Truths = int64_t __attribute__((vector_size(16)));
// Clears the sign bit of both numbers.
Pair magnitude(Pair v) { return Pair(Truths(v) & INT64_MAX); }
// A comparison gives -1 or 0 for each half, so the two can be joined with a plain and.
bool both(Truths t) { return t[0] & t[1]; }
// Writes two floats from `to` on, so the x and y it fills must lie next to each other in the quad.
void store(Pair v, float* to) {
  auto narrow = __builtin_convertvector(v, float __attribute__((vector_size(8))));
  std::memcpy(to, &narrow, sizeof narrow);
}

// Multiplies the colours by alpha and swaps red and blue, so that red ends in the lowest byte:
// 0xff8000 at 0.5 becomes 0x80004080.
uint32_t translucent(uint32_t tint, double alpha) {
  double a = std::clamp(alpha, 0.0, 1.0);
  auto part = [&](int shift) { return uint32_t(((tint >> shift) & 255) * a + 0.5); };
  return uint32_t(a * 255 + 0.5) << 24 | part(0) << 16 | part(8) << 8 | part(16);
}

inline uint32_t premultiplied(uint32_t tint, double alpha) {
  // The same result for full alpha, without arithmetic on doubles.
  if (alpha >= 1) return 0xff000000 | (tint & 255) << 16 | (tint & 0xff00) | (tint >> 16 & 255);
  return translucent(tint, alpha);
}

// Puts 0 to 1 on 0 to 65535, so 0.5 becomes 32768. Values outside are held at the ends, and NaN
// becomes 0.
uint16_t share(double place) {
  place = place > 0 ? place : 0;
  return uint16_t((place < 1 ? place : 1) * 65535 + 0.5);
}

Rect overlap(const Rect& a, const Rect& b) {
  double x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  // Rectangles that don't meet give a size of 0, never a negative one.
  return {x, y, std::max(0.0, std::min(a.right(), b.right()) - x),
          std::max(0.0, std::min(a.bottom(), b.bottom()) - y)};
}

Rect boundsOf(std::span<const Polygon> pieces) {
  Hull hull;
  for (const Polygon& piece : pieces)
    for (Point p : piece) hull.add(p);
  return hull.rect();
}

// What of a convex shape lies inside a convex piece. `mix` finds a vertex between two.
template <class Vertex, class At, class Mix>
std::vector<Vertex> inside(std::vector<Vertex> shape, const Polygon& piece, At at, Mix mix) {
  // Its sign tells which way round the piece runs, so corners may come in either order. At zero
  // the piece has no area and nothing can lie in it.
  double turn = 0;
  for (size_t i = 2; i < piece.size(); ++i) turn += sideOf(piece[0], piece[i - 1], piece[i]);
  if (turn == 0) return {};
  std::vector<Vertex> cut;
  // Cuts along one edge after the other, each time working on what the last edge left.
  for (size_t i = 0; i < piece.size() && !shape.empty(); ++i) {
    Point a = piece[i], b = piece[(i + 1) % piece.size()];
    // Turns the edge round, so that inside is always the side where `sideOf` isn't negative.
    if (turn < 0) std::swap(a, b);
    cut.clear();
    for (size_t k = 0; k < shape.size(); ++k) {
      const Vertex &p = shape[k], &q = shape[(k + 1) % shape.size()];
      double sp = sideOf(a, b, at(p)), sq = sideOf(a, b, at(q));
      if (sp >= 0) cut.push_back(p);
      // The edge from p to q crosses the line, so a vertex is added there: distances 3 and -1 put
      // it at 0.75 of the way. The signs differ, so the divisor isn't zero.
      if ((sp < 0) != (sq < 0)) cut.push_back(mix(p, q, sp / (sp - sq)));
    }
    shape.swap(cut);
  }
  return shape.size() < 3 ? std::vector<Vertex>() : shape;
}

Point between(Point a, Point b, double t) { return a + (b - a) * t; }

}  // namespace

// The result applies `inner` first and `outer` after it. The constants pass through the outer
// factors and get the outer constant on top: -0.5 followed by a brightness of 0.2 gives -0.3.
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
  // Only the count goes back; the quads keep their memory for the next frame.
  _count = 0;
  _batches.clear();
  // Style 0 is the neutral one, used while no colours are pushed.
  _styles.assign(1, {});
  _lastStyles = 0;
  _clips.clear();
  // The lowest clip is the whole picture, so `_clips.back()` has something to return before the
  // first `pushClip`.
  _clips.push_back({{}, {0, 0, width, height}, true});
  _colours.clear();
  blend = Blend::normal;
}

Frame Painter::finish() {
  // A batch learns its length only when the next one begins, or here for the last.
  if (!_batches.empty()) _batches.back().count = uint32_t(_count) - _batches.back().first;
  return {{_quads.data(), _count}, _batches, _styles, _width, _height, _background, _keep};
}

// Finds the texture's slot in the current batch, or takes a free one; a new batch begins when the
// blend or the group of styles differs or the slots are used up. `_slots` counts those taken in
// the last batch only.
uint8_t Painter::slot(const Texture* texture, uint32_t styles) {
  Blend wanted = blend == Blend::add ? Blend::normal : blend;  // adding needs only a flag
  if (!_batches.empty() && _batches.back().blend == wanted && _batches.back().styles == styles) {
    auto& textures = _batches.back().textures;
    for (int i = _slots - 1; i >= 0; --i)
      if (textures[size_t(i)] == texture) return uint8_t(i);
    if (_slots < _renderer.slots) {
      textures[size_t(_slots)] = texture;
      return uint8_t(_slots++);
    }
  }
  if (!_batches.empty()) _batches.back().count = uint32_t(_count) - _batches.back().first;
  _batches.push_back({uint32_t(_count), 0, wanted, styles, {texture}});
  _slots = 1;
  return 0;
}

// The style's place in `_styles`, where each group begins with a neutral one. Only the latest are compared:
// equal styles mostly follow each other closely.
uint32_t Painter::style(const Style& wanted) {
  constexpr size_t close = 16;
  // The first index of the current group. A match from an earlier group would force another batch,
  // so the search stops there.
  size_t group = (_styles.size() - 1) / stylesPerBatch * stylesPerBatch;
  // Adding `close` before the maximum and taking it off afterwards keeps the unsigned number from
  // falling below zero.
  for (size_t i = _styles.size(), from = std::max(group + close, i) - close; i-- > from;)
    if (_styles[i] == wanted) return uint32_t(i);
  if (_styles.size() % stylesPerBatch == 0) _styles.emplace_back();
  _styles.push_back(wanted);
  return uint32_t(_styles.size() - 1);
}

// The colours in force at this call become part of the style, and `next` prefers it to the top of
// the stack; so it is called after the push that should apply.
uint32_t Painter::letters(const std::array<float, 4>& text) {
  return style({_colours.empty() ? noColourChange : _colours.back().matrix, text});
}

// The next quad, without its corners. It is filled in place, which is faster than a copy.
[[gnu::always_inline]] inline Quad& Painter::next(const Ink& ink, uint8_t flags) {
  // Growing moves the list, so a quad from an earlier call must be filled by now.
  if (_count == _room) _quads.resize(_room = std::max<size_t>(1024, _count * 2));
  uint32_t style = ink.letters ? ink.letters : _colours.empty() ? 0 : _colours.back().style;
  // A remainder of 0 is the neutral style, which every group has, so the quad stays in the group
  // used last and causes no new batch.
  uint32_t styles = style % stylesPerBatch ? style / stylesPerBatch : _lastStyles;
  // While nothing of this changes, the slot of the quad before is still right. The test for no
  // batches matters after `begin`, which leaves the last texture and blend as they were.
  if (ink.texture != _lastTexture || blend != _lastBlend || styles != _lastStyles || _batches.empty())
    _lastSlot = slot(ink.texture, styles);
  _lastTexture = ink.texture, _lastBlend = blend, _lastStyles = styles;
  Quad& quad = _quads[_count++];
  quad.colour = premultiplied(ink.tint, ink.alpha);
  quad.slot = _lastSlot;
  quad.flags = uint8_t(flags | (blend == Blend::add ? Quad::additive : 0) | (ink.letters ? Quad::glyph : 0));
  quad.style = uint16_t(style % stylesPerBatch);
  return quad;
}

// A quad is a corner and two edges from it; the texture places follow in the same order.
void Painter::emit(const Vertex& corner, const Vertex& a, const Vertex& b, const Ink& ink, uint8_t flags) {
  Quad& quad = next(ink, flags);
  quad.x = float(corner.at.x), quad.y = float(corner.at.y);
  quad.ax = float(a.at.x - corner.at.x), quad.ay = float(a.at.y - corner.at.y);
  quad.bx = float(b.at.x - corner.at.x), quad.by = float(b.at.y - corner.at.y);
  uint16_t* uv = quad.uv;
  for (const Vertex* vertex : {&corner, &a, &b}) *uv++ = share(vertex->uv.x), *uv++ = share(vertex->uv.y);
}

void Painter::box(const Matrix& m, const Rect& box, const Rect& uv, const Ink& ink) {
  Pair across = Pair{m.a, m.b} * box.width, down = Pair{m.c, m.d} * box.height;
  Pair corner = Pair{m.a, m.b} * box.x + Pair{m.c, m.d} * box.y + Pair{m.tx, m.ty};

  // Half its size, and how far its centre lies from the middle of what is seen.
  const Clip& clip = _clips.back();
  Pair seen = Pair{clip.bounds.width, clip.bounds.height} / 2;
  Pair half = (magnitude(across) + magnitude(down)) / 2;
  Pair away = magnitude(corner + (across + down) / 2 - Pair{clip.bounds.x, clip.bounds.y} - seen);
  // On each axis the centres must be nearer than both halves together. For a view 800 wide, a box
  // 100 wide at x = 790 is 440 away, less than 450, so it is seen.
  if (!both(away < seen + half)) return;  // NaN is never seen
  // Under the lowest clip alone nothing is cut, even across the edge. Under another rectangle the
  // box must lie inside it, with a little room for rounding.
  bool whole = clip.rectangle && (_clips.size() == 1 || both(away + half <= seen + 1e-6));
  if (!whole) return cutBox(m, box, uv, ink);
  Quad& quad = next(ink, 0);
  store(corner, &quad.x), store(across, &quad.ax), store(down, &quad.bx);
  quad.uv[0] = quad.uv[4] = share(uv.x), quad.uv[1] = quad.uv[3] = share(uv.y);
  quad.uv[2] = share(uv.right()), quad.uv[5] = share(uv.bottom());
}

// The corners run round the box, as `inside` needs neighbours next to each other.
void Painter::cutBox(const Matrix& m, const Rect& box, const Rect& uv, const Ink& ink) {
  Vertex shape[] = {{m({box.x, box.y}), {uv.x, uv.y}},
                    {m({box.right(), box.y}), {uv.right(), uv.y}},
                    {m({box.right(), box.bottom()}), {uv.right(), uv.bottom()}},
                    {m({box.x, box.bottom()}), {uv.x, uv.bottom()}}};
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
  // A rectangular clip keeps no pieces, so its bounds serve as the only one.
  std::span<const Polygon> pieces = clip.rectangle ? std::span<const Polygon>(&bounds, 1) : clip.pieces;
  // The shape is drawn once for each piece it meets, so where pieces overlap a translucent colour
  // would show twice.
  for (const Polygon& piece : pieces) {
    auto left = inside(
        std::vector<Vertex>(shape.begin(), shape.end()), piece, [](const Vertex& v) { return v.at; },
        [](const Vertex& p, const Vertex& q, double t) {
          return Vertex{between(p.at, q.at, t), between(p.uv, q.uv, t)};
        });
    // Opposite corners have equal sums in a parallelogram, as in (0,0), (4,0), (5,2), (1,2), and
    // then one quad is enough.
    bool square = left.size() == 4 && (left[0].at + left[2].at - left[1].at - left[3].at).length() < 1e-6;
    if (square) {
      emit(left[0], left[1], left[3], ink, 0);
      continue;
    }
    // A fan from the first corner, which suits convex shapes: five corners make three triangles.
    for (size_t i = 2; i < left.size(); ++i) emit(left[0], left[i - 1], left[i], ink, Quad::triangle);
  }
}

// The pieces are brought to the units of the frame and cut by the clip around them, so drawing
// needs to look at the top clip only.
void Painter::pushClip(const Matrix& matrix, std::span<const Polygon> pieces) {
  const Clip& outer = _clips.back();
  Clip clip;
  for (Polygon piece : pieces) {
    for (Point& p : piece) p = matrix(p);
    clip.pieces.push_back(std::move(piece));
  }
  // True for scales and quarter turns. Sides along the axes stay so, and the comparisons below can
  // be exact.
  bool straight = (matrix.b == 0 && matrix.c == 0) || (matrix.a == 0 && matrix.d == 0);
  clip.rectangle = false;
  if (straight && clip.pieces.size() == 1 && clip.pieces[0].size() == 4) {
    const Polygon& p = clip.pieces[0];
    clip.rectangle = (p[0].x == p[1].x || p[0].y == p[1].y) && (p[1].x == p[2].x || p[1].y == p[2].y) &&
                     (p[2].x == p[3].x || p[2].y == p[3].y) && (p[3].x == p[0].x || p[3].y == p[0].y);
  }
  clip.bounds = overlap(outer.bounds, boundsOf(clip.pieces));
  // Two rectangles meet in a rectangle, which the bounds describe fully.
  if (clip.rectangle && outer.rectangle) {
    clip.pieces.clear();
  } else {
    std::vector<Polygon> both;
    const Rect& r = outer.bounds;
    Polygon whole{{r.x, r.y}, {r.right(), r.y}, {r.right(), r.bottom()}, {r.x, r.bottom()}};
    std::span<const Polygon> around = outer.rectangle ? std::span<const Polygon>(&whole, 1) : outer.pieces;
    // Each new piece is cut by each outer one, so 2 in 3 leave up to 6. If none is left, nothing
    // is drawn under this clip.
    for (const Polygon& piece : clip.pieces)
      for (const Polygon& other : around)
        if (auto left = inside(
                piece, other, [](Point p) { return p; }, between);
            !left.empty())
          both.push_back(std::move(left));
    clip.pieces = std::move(both);
    clip.rectangle = false;
  }
  // Comes last, because growing the stack would leave `outer` pointing at old memory.
  _clips.push_back(std::move(clip));
}

void Painter::pushColours(const ColourMatrix& matrix) {
  // The inner colours are changed first and the outer ones work on the result, as for a filtered
  // node inside another.
  ColourMatrix all = _colours.empty() ? matrix : _colours.back().matrix * matrix;
  // The style is looked up once here and not for each quad.
  _colours.push_back({all, style({all})});
}

}  // namespace platform
