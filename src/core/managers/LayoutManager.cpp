#include "core/managers/LayoutManager.h"

#include "platform/base/Fields.h"
#include "platform/display/Sliced.h"

using namespace platform;

namespace core {
namespace {

Value entry(const Value& source) { return source.isText() ? LayoutManager::ask(source.text()) : source; }

void set(double& field, const Value& value) {
  if (!value.isNone()) take(value, field);
}

}  // namespace

Point LayoutManager::getDefaultLayoutSize(bool isLandscape) {
  if (isLandscape) return DEFAULT_LAYOUT_SIZE;
  if (!_portraitSize) _portraitSize = {DEFAULT_LAYOUT_SIZE.y, DEFAULT_LAYOUT_SIZE.x};
  return *_portraitSize;
}

Value LayoutManager::ask(std::string_view path) {
  const Value* found = &LAYOUT_DATA;
  while (!path.empty() && path.front() != '.') {
    size_t end = std::min(path.find('.'), path.size());
    found = &(*found)[path.substr(0, end)];
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return *found;
}

Point LayoutManager::askPoint(std::string_view path) {
  Point point;
  take(ask(path), point);
  return point;
}

Rect LayoutManager::askRectangle(std::string_view path) {
  Rect rectangle;
  take(ask(path), rectangle);
  return rectangle;
}

void LayoutManager::position(Node& target, const Value& source, Point offset) {
  Value place = entry(source);
  if (!place.isMap()) return;
  set(target.x, place["x"]);
  set(target.y, place["y"]);
  target.x += offset.x, target.y += offset.y;
}

void LayoutManager::scale(Node& target, const Value& source) {
  Value size = entry(source);
  bool sliced = dynamic_cast<NineSlice*>(&target);
  if (!size["scaleX"].isNone() && !sliced && target.width() != 0)
    set(target.scaleX, size["scaleX"]);
  else if (size["width"].isNumber())
    target.width(size["width"].number());
  if (!size["scaleY"].isNone() && !sliced && target.height() != 0)
    set(target.scaleY, size["scaleY"]);
  else if (size["height"].isNumber())
    target.height(size["height"].number());
}

void LayoutManager::apply(Node& target, const Value& source) {
  Value all = entry(source);
  position(target, all);
  scale(target, all);
  set(target.rotation, all["rotation"]);
  set(target.alpha, all["alpha"]);
}

void LayoutManager::roundParameters(Node& target) {
  target.width(roundHalfUp(target.width()));
  target.height(roundHalfUp(target.height()));
  target.x = roundHalfUp(target.x);
  target.y = roundHalfUp(target.y);
}

}  // namespace core
