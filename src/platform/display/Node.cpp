/*
 * Turns a node's numbers into a matrix and back, measures the node and paints it. `place` makes
 * the matrix for painting and measuring alike, and the setter `matrix(m)` undoes it. A size isn't
 * stored here but comes from the points of `addPoints`, so writing a width means finding a scale.
 * `paint` multiplies matrices and alphas on the way down and calls `draw`, with a detour through
 * `paintChanged` when a mask, a filter or a blend must be set on the painter and taken back
 * afterwards.
 */
#include "platform/display/Node.h"

#include <cmath>
#include <numbers>

#include "platform/display/Container.h"
#include "platform/display/Shape.h"

namespace platform {
namespace {

// Sine and cosine, exact at quarter turns and within 1e-7 elsewhere, in half the time of the library's.
[[gnu::always_inline]] inline void turn(double angle, double& sine, double& cosine) {
  constexpr double quarter = std::numbers::pi / 2;
  // Rounds to the nearest quarter turn, which leaves `r` within an eighth of a turn, where the
  // short series are exact enough. An angle of 3 gives 1.91 quarters, so 2, and r = -0.1416; case
  // 2 then turns both signs.
  double quarters = double(int64_t(angle * (1 / quarter) + (angle < 0 ? -0.5 : 0.5))),
         r = angle - quarters * quarter;
  // Gives true zeros at quarter turns, which `Painter::pushClip` looks for when it tests whether a
  // clip is straight.
  if (std::fabs(r) < 1e-12) r = 0;
  double q = r * r, qq = q * q;  // grouped so that the halves don't wait for each other
  double s = r * ((1 - q * (1 / 6.0)) + qq * ((1 / 120.0 - q * (1 / 5040.0)) + qq * (1 / 362880.0)));
  double c = (1 - q * 0.5) + qq * ((1 / 24.0 - q * (1 / 720.0)) + qq * (1 / 40320.0));
  // The mask works for negative quarters too: -1 & 3 is 3, with sine -1 and cosine 0.
  switch (int64_t(quarters) & 3) {
    case 0: sine = s, cosine = c; break;
    case 1: sine = c, cosine = -s; break;
    case 2: sine = -s, cosine = -c; break;
    default: sine = -c, cosine = s;
  }
}

// Inlined, since `paint` needs it for every node in every frame.
[[gnu::always_inline]] inline Matrix place(const Node& n) {
  Matrix m{n.scaleX, 0, 0, n.scaleY, n.x, n.y};
  if (n.rotation != 0 || n.skewX != 0) {
    double s, c;
    turn(n.rotation, s, c);
    m.a = n.scaleX * c, m.b = n.scaleX * s;
    // The skew turns only the second axis, so `c` and `d` need an angle of their own.
    if (n.skewX != 0) turn(n.rotation + n.skewX, s, c);
    m.c = -n.scaleY * s, m.d = n.scaleY * c;
  }
  // Moves the pivot onto (x, y): with x = 100, scaleX = 2 and pivotX = 10, tx is 80, and 80 + 2 *
  // 10 is 100 again.
  if (n.pivotX != 0 || n.pivotY != 0) {
    m.tx -= m.a * n.pivotX + m.c * n.pivotY;
    m.ty -= m.b * n.pivotX + m.d * n.pivotY;
  }
  return m;
}

}  // namespace

Node::~Node() = default;

Matrix Node::matrix() const { return place(*this); }

void Node::matrix(const Matrix& m) {
  // Without this case a = -1 would come back as half a turn with a flipped scaleY, not as scaleX =
  // -1.
  bool level = std::fabs(m.b) <= 1e-9 * std::fabs(m.a);  // a mirrored node isn't a turned one
  scaleX = level ? m.a : std::hypot(m.a, m.b);
  rotation = level ? 0 : std::atan2(m.b, m.a);
  double c = std::cos(rotation), s = std::sin(rotation);
  // The second axis turned back by the rotation: `sideways` is -scaleY * sin(skewX) and `down` is
  // scaleY * cos(skewX), from which both are found below.
  double sideways = m.c * c + m.d * s, down = m.d * c - m.c * s;
  bool straight = std::fabs(sideways) <= 1e-9 * std::fabs(down);
  scaleY = straight ? down : std::copysign(std::hypot(sideways, down), down);
  skewX = straight || scaleY == 0 ? 0 : std::asin(-sideways / scaleY);
  // The reverse of the pivot step in `place`.
  x = m.tx + m.a * pivotX + m.c * pivotY;
  y = m.ty + m.b * pivotX + m.d * pivotY;
}

// Climbs to `space`, putting each parent's matrix in front. The top's own matrix is left out. When
// `space` isn't above this node, both ways to the top are joined, the second one inverted, so the
// two nodes must share that top.
Matrix Node::matrixTo(const Node* space) const {
  Matrix way;
  const Node* at = this;
  for (; at->_parent && at != space; at = at->_parent) way = at->matrix() * way;
  return at == space || !space ? way : space->matrixTo(nullptr).inverse() * way;
}

Rect Node::box(const Matrix& toSpace) const {
  Hull hull;
  addPoints(hull, toSpace);
  // Without points the result is the place of the node's origin, with no size.
  if (hull.empty()) hull.add(toSpace({0, 0}));
  return hull.rect();
}

Rect Node::bounds(const Node* space) const { return box(matrixTo(space ? space : this)); }
Rect Node::boundsInParent() const { return _parent ? bounds(_parent) : box(matrix()); }
double Node::measure(bool across) const { return across ? box(matrix()).width : box(matrix()).height; }
double Node::width() const { return measure(true); }
double Node::height() const { return measure(false); }

void Node::width(double value) { resize(scaleX, value, true); }
void Node::height(double value) { resize(scaleY, value, false); }

// Measures at a scale of 1 or -1 and divides, so a node can come back from a scale of 0. If it is
// 50 wide at scale 1, a width of 200 gives 4, or -4 when it was mirrored. Without a natural size,
// or for a size that isn't finite, the old scale returns.
void Node::resize(double& scale, double size, bool across) {
  double old = scale;
  scale = std::copysign(1, old);
  double natural = measure(across);
  scale = natural > 0 && std::isfinite(size) ? std::copysign(size / natural, old) : old;
}

// The goal points into this node, so it is of use only while the node lives.
Goal Node::goal(std::string_view property, double value) {
  static constexpr std::pair<std::string_view, double Node::*> numbers[] = {
      {"x", &Node::x},           {"y", &Node::y},           {"scaleX", &Node::scaleX},
      {"scaleY", &Node::scaleY}, {"alpha", &Node::alpha},   {"rotation", &Node::rotation},
      {"skewX", &Node::skewX},   {"pivotX", &Node::pivotX}, {"pivotY", &Node::pivotY}};
  for (auto [known, number] : numbers)
    if (known == property) return {&(this->*number), value};
  if (property == "width" || property == "height") {  // by the scale that gives this size
    bool across = property == "width";
    double& scale = across ? scaleX : scaleY;
    double old = scale;
    across ? width(value) : height(value);
    // The size was set for a moment to learn the scale; the old one is put back, so the movement
    // starts from where the node is.
    return {&scale, std::exchange(scale, old)};
  }
  assert(!"no such property");
  return {};
}

Dispatcher* Node::eventParent() { return _parent; }

Stage* Node::stage() const {
  const Node* top = this;
  while (top->_parent) top = top->_parent;
  return const_cast<Node*>(top)->asStage();
}

void Node::removeFromParent() {
  if (_parent) _parent->remove(*this);
}

// REMOVED_FROM_STAGE is sent before the listeners go, also by the nodes in this one.
void Node::endListeners() {
  if (_parent && !_parent->disposed() && stage()) tellStage(REMOVED_FROM_STAGE);
  removeListeners();
}

void Node::endChildren() { removeFromParent(); }

bool Node::contains(const Node* other) const {
  for (; other; other = other->_parent)
    if (other == this) return true;
  return false;
}

// The mask's matrix leads from its units to this node's, so the inverse brings the point to the
// mask.
bool Node::masked(Point local) const { return mask && !mask->covers(mask->matrix().inverse()(local)); }

Node* Node::hitTest(Point local) { return !masked(local) && bounds(this).contains(local) ? this : nullptr; }

void Node::paint(Painter& painter, const Matrix& parent, double parentAlpha) {
  double strength = alpha * parentAlpha;
  // Ends the whole branch below this node; NaN fails the comparison and ends here as well.
  if (!visible() || !(strength > 0.002)) return;  // less than half a step of a colour
  Matrix m = parent * place(*this);
  if (!mask && !filter && blend == Blend::normal) return draw(painter, m, strength);
  paintChanged(painter, m, strength);
}

// What is pushed must be popped before returning, or it would change the nodes drawn next. The
// clip comes first, so that a glow is cut by the mask too.
void Node::paintChanged(Painter& painter, const Matrix& m, double strength) {
  Blend outer = painter.blend;
  // A normal blend leaves the painter's as it is, so content takes over the blend of the node
  // around it.
  if (blend != Blend::normal) painter.blend = blend;
  if (mask) painter.pushClip(m * mask->matrix(), mask->pieces());
  auto colours = dynamic_cast<ColourFilter*>(filter.get());
  if (colours) painter.pushColours(colours->matrix);
  if (auto glow = dynamic_cast<GlowFilter*>(filter.get())) paintGlow(painter, m, strength, *glow);
  draw(painter, m, strength);
  if (colours) painter.popColours();
  if (mask) painter.popClip();
  painter.blend = outer;
}

// Two rings of pale copies in one colour, under the node itself.
void Node::paintGlow(Painter& painter, const Matrix& m, double strength, const GlowFilter& glow) {
  auto part = [&](int shift) { return float((glow.colour >> shift) & 255) / 255; };
  // All factors are zero and only the constants count, so every copy has the glow's colour
  // whatever its picture: 0xffff00 gives 1, 1, 0.
  painter.pushColours({0, 0, 0, part(16), 0, 0, 0, part(8), 0, 0, 0, part(0)});
  constexpr int copies = 12;
  for (double radius : {glow.blur, glow.blur / 2})
    for (int i = 0; i < copies; ++i) {
      double angle = i * 2 * std::numbers::pi / copies;
      Matrix moved = m;
      // Added behind the whole matrix, so the radius doesn't grow or turn with the node.
      moved.tx += std::cos(angle) * radius, moved.ty += std::sin(angle) * radius;
      // Each of the 24 copies has a sixth of the strength; where they overlap, they add up to the
      // glow.
      draw(painter, moved, strength * glow.alpha * 2 / copies);
    }
  painter.popColours();
}

}  // namespace platform
