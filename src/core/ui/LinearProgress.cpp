#include "core/ui/LinearProgress.h"

#include "core/utils/AlignUtil.h"

using namespace platform;

namespace core {

void LinearProgress::made() {
  Progress::made();
  _bar = add(make<Image>(std::move(_barPicture)), 0);
  if (_axis == VERTICAL_SCALE && !_inverted) _meter->pivotY = _meter->height();
  if (_axis == HORIZONTAL_SCALE && _inverted) _meter->pivotX = _meter->width();
  _meter->x = _meterPos.x + _meter->pivotX;
  _meter->y = _meterPos.y + _meter->pivotY;
  fill(0);
}

void LinearProgress::fill(double share) {
  if (_axis == HORIZONTAL_SCALE) {
    _meter->scaleX = share;
    _meter->shown = {_inverted ? 1 - share : 0, 0, share, 1};
  } else {
    _meter->scaleY = share;
    _meter->shown = {0, _inverted ? 0 : 1 - share, 1, share};
  }
}

Point LinearProgress::getValuePosition(double value) {
  double shown = this->value();
  show(value);
  double way = _axis == HORIZONTAL_SCALE ? _meter->width() : _meter->height();
  show(shown);
  bool back = (_axis == HORIZONTAL_SCALE) == _inverted;
  Point end = originPosition();
  (_axis == HORIZONTAL_SCALE ? end.x : end.y) += back ? -way : way;
  return AlignUtil::localToLocal(this, parent(), end);
}

}  // namespace core
