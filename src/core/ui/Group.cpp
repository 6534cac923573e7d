#include "core/ui/Group.h"

#include "platform/Machine.h"

using namespace platform;

namespace core {

void Group::layout(Layout layout) {
  for (auto& child : children()) child->x = child->y = 0;
  set(_layout, layout);
}

void Group::move(double xpos, double ypos) {
  x = roundHalfUp(xpos);
  y = roundHalfUp(ypos);
}

void Group::invalidate() {
  if (std::exchange(_invalid, true)) return;
  machine().tweens.afterFrames(1, {*this, [this] { place(); }});
}

void Group::place() {
  _invalid = false;
  if (disposed()) return;
  if (_layout == TILE_LAYOUT) return placeInGrid();
  double at = 0;
  for (auto& child : children()) {
    if (_layout == VERTICAL_LAYOUT) {
      child->y = at;
      at += heightOf(*child) + _verticalGap;
    } else {
      child->x = at;
      at += widthOf(*child) + _horizontalGap;
    }
  }
  AlignUtil::multiAlign(children(), _align);
}

void Group::placeInGrid() {
  double width = 0, height = 0;
  for (auto& child : children()) {
    width = std::max(width, widthOf(*child));
    height = std::max(height, heightOf(*child));
  }
  int length = _byColumns ? _requestedRows : _requestedColumns;
  for (int i = 0; i < count(); ++i) {
    int along = length > 0 ? i % length : i, line = length > 0 ? i / length : 0;
    Node& child = *children()[size_t(i)];
    child.x = (_byColumns ? line : along) * (width + _horizontalGap);
    child.y = (_byColumns ? along : line) * (height + _verticalGap);
  }
}

}  // namespace core
