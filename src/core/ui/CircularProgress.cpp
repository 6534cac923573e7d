#include "core/ui/CircularProgress.h"

#include <numbers>

#include "core/utils/DisplayUtil.h"

using namespace platform;

namespace core {

void CircularProgress::made() {
  Progress::made();
  _meter->mask = _slice = make<Shape>();
  _slice->x = _meter->width() / 2, _slice->y = _meter->height() / 2;
  if (_inverted) _slice->scaleX = -1;
  fill(0);
}

void CircularProgress::fill(double share) {
  double radius = Point{_slice->x, _slice->y}.length() * 1.2;
  DisplayUtil::drawPieMask(*_slice, _inverted ? 1 - share : share, radius, {}, -std::numbers::pi / 2, 12);
}

}  // namespace core
