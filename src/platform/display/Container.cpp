#include "platform/display/Container.h"

#include <algorithm>

namespace platform {

Container::~Container() = default;

void Container::insert(std::shared_ptr<Node> child, int at) {
  if (!child) return;
  assert(!child->contains(this) && "a node can't hold itself");
  if (child->_parent == this) return indexOf(*child, at < 0 ? count() - 1 : at);
  child->removeFromParent();
  at = at < 0 ? count() : std::min(at, count());
  _children.insert(_children.begin() + at, child);
  child->_parent = this;
  if (stage()) child->tellStage(ADDED_TO_STAGE);
  childrenChanged();
}

void Container::remove(Node& child) {
  int at = indexOf(child);
  if (at < 0) return;
  auto kept = _children[size_t(at)];
  if (stage() && !child.disposed()) child.tellStage(REMOVED_FROM_STAGE);
  at = indexOf(child);  // a listener may have changed the order, or removed it
  if (at < 0) return;
  _children.erase(_children.begin() + at);
  child._parent = nullptr;
  keepThisFrame(std::move(kept));
  childrenChanged();
}

void Container::removeAll(bool dispose) {
  auto children = _children;
  for (auto& child : children) dispose ? child->dispose() : remove(*child);
}

int Container::indexOf(const Node& child) const {
  if (child._parent != this) return -1;
  auto found = std::ranges::find(_children, &child, &std::shared_ptr<Node>::get);
  return int(found - _children.begin());
}

void Container::indexOf(const Node& child, int at) {
  int from = indexOf(child);
  if (from < 0) return;
  at = std::clamp(at, 0, count() - 1);
  auto first = _children.begin();
  if (from < at)
    std::rotate(first + from, first + from + 1, first + at + 1);
  else
    std::rotate(first + at, first + from, first + from + 1);
  childrenChanged();
}

void Container::swap(const Node& a, const Node& b) {
  int i = indexOf(a), k = indexOf(b);
  if (i < 0 || k < 0) return;
  std::swap(_children[size_t(i)], _children[size_t(k)]);
  childrenChanged();
}

std::shared_ptr<Node> Container::child(int at) const {
  return at >= 0 && at < count() ? _children[size_t(at)] : nullptr;
}

std::shared_ptr<Node> Container::child(std::string_view wanted) const {
  for (auto& child : _children)
    if (child->name == wanted) return child;
  return nullptr;
}

Node* Container::find(std::string_view wanted) const {
  for (auto& child : _children) {
    if (child->name == wanted) return child.get();
    if (auto inner = dynamic_cast<Container*>(child.get()))
      if (Node* found = inner->find(wanted)) return found;
  }
  return nullptr;
}

Node* Container::hitTest(Point local) {
  if ((clip && !clip->contains(local)) || masked(local)) return nullptr;
  for (size_t i = _children.size(); i-- > 0;) {
    Node& child = *_children[i];
    if (!child.touchable || !child.visible()) continue;
    Matrix m = child.matrix();
    if (m.determinant() == 0) continue;  // flattened to nothing
    if (Node* hit = child.hitTest(m.inverse()(local))) return hit;
  }
  return nullptr;
}

void Container::draw(Painter& painter, const Matrix& matrix, double alpha) {
  if (clip) {
    const Rect& r = *clip;
    Polygon box{{r.x, r.y}, {r.right(), r.y}, {r.right(), r.bottom()}, {r.x, r.bottom()}};
    painter.pushClip(matrix, {&box, 1});
  }
  for (auto& child : _children) child->paint(painter, matrix, alpha);
  if (clip) painter.popClip();
}

void Container::addPoints(Hull& hull, const Matrix& toSpace) const {
  if (clip) {  // at most the clipped box
    Hull inner;
    for (auto& child : _children) child->addPoints(inner, child->matrix());
    Rect r = inner.rect();
    if (inner.empty()) return;
    double left = std::max(r.x, clip->x), right = std::min(r.right(), clip->right());
    double top = std::max(r.y, clip->y), bottom = std::min(r.bottom(), clip->bottom());
    if (left > right || top > bottom) return;
    for (Point p : {Point{left, top}, {right, top}, {right, bottom}, {left, bottom}}) hull.add(toSpace(p));
    return;
  }
  for (auto& child : _children) child->addPoints(hull, toSpace * child->matrix());
}

void Container::tellStage(const EventType<>& type) {
  auto children = _children;
  Node::tellStage(type);
  for (auto& child : children)
    if (contains(child.get())) child->tellStage(type);
}

void Container::endChildren() {
  removeAll(true);
  Node::endChildren();
}

}  // namespace platform
