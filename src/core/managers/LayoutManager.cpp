#include "core/managers/LayoutManager.h"

#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/Missing.h"
#include "core/utils/ObjectUtil.h"
#include "platform/display/Sliced.h"

using namespace platform;

namespace core {
namespace {

Value entry(const Value& source) { return source.isText() ? LayoutManager::ask(source.text()) : source; }

}  // namespace

Point LayoutManager::getDefaultLayoutSize(bool isLandscape) {
  if (isLandscape) return DEFAULT_LAYOUT_SIZE;
  if (!_portraitSize) _portraitSize = {DEFAULT_LAYOUT_SIZE.y, DEFAULT_LAYOUT_SIZE.x};
  return *_portraitSize;
}

Value LayoutManager::ask(std::string_view path) {
  std::string_view whole = path;
  const Value* found = &LAYOUT_DATA;
  while (!path.empty() && path.front() != '.') {
    size_t end = std::min(path.find('.'), path.size());
    found = &(*found)[path.substr(0, end)];
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  if (found->isUndefined() && !LAYOUT_DATA.isNone()) missing("place", whole);
  return *found;
}

std::optional<Point> LayoutManager::askPoint(std::string_view path) {
  return DisplayUtil::toPoint(ask(path));
}

std::optional<Rect> LayoutManager::askRectangle(std::string_view path) {
  return DisplayUtil::toRectangle(ask(path));
}

void LayoutManager::position(Node& target, const Value& source, Point offset) {
  DisplayUtil::position(target, entry(source), offset);
}

void LayoutManager::positionFromRight(Node& target, const Value& source) {
  if (double x = entry(source)["x"].number(); !std::isnan(x))
    target.x = AlignUtil::STAGE_WIDTH - drawnSize().x + x;
}

void LayoutManager::positionFromBottom(Node& target, const Value& source) {
  if (double y = entry(source)["y"].number(); !std::isnan(y))
    target.y = AlignUtil::STAGE_HEIGHT - drawnSize().y + y;
}

void LayoutManager::scale(Node& target, const Value& source) {
  Value size = entry(source);
  auto given = [&](const char* name) { return ObjectUtil::toNumber(size[name], notGiven); };
  bool sliced = dynamic_cast<NineSlice*>(&target);
  if (double scale = given("scaleX"); !std::isnan(scale) && !sliced && target.width() != 0)
    target.scaleX = scale;
  else if (double width = given("width"); !std::isnan(width))
    target.width(width);
  if (double scale = given("scaleY"); !std::isnan(scale) && !sliced && target.height() != 0)
    target.scaleY = scale;
  else if (double height = given("height"); !std::isnan(height))
    target.height(height);
}

void LayoutManager::apply(Node& target, const Value& source) {
  Value all = entry(source);
  position(target, all);
  scale(target, all);
  target.rotation = ObjectUtil::toNumber(all["rotation"], target.rotation);
  target.alpha = ObjectUtil::toNumber(all["alpha"], target.alpha);
}

void LayoutManager::roundParameters(Node& target) {
  target.width(roundHalfUp(target.width()));
  target.height(roundHalfUp(target.height()));
  target.x = roundHalfUp(target.x);
  target.y = roundHalfUp(target.y);
}

}  // namespace core
