#include "core/ui/Progress.h"

#include "core/utils/MathUtil.h"
#include "platform/Machine.h"

using namespace platform;

namespace core {

void Progress::made() {
  Container::made();
  _meter = add(make<Image>(std::move(_picture)));
}

void Progress::setLimits(double min, double max, double defaultCurrent) {
  _minValue = min, _maxValue = max;
  initialValue(defaultCurrent);
}

void Progress::show(double value) {
  _value = MathUtil::clampNumber(value, _minValue, _maxValue);
  fill(_maxValue > _minValue ? (_value - _minValue) / (_maxValue - _minValue) : 0);
}

void Progress::initialValue(double value) {
  if (_tween) _tween->kill();
  show(value);
}

void Progress::value(double value) {
  if (!tweened) return initialValue(value);
  if (_tween) _tween->kill();
  _moving = _value;
  double target = MathUtil::clampNumber(value, _minValue, _maxValue);
  auto step = [this] {
    show(_moving);
    tweenUpdate();
  };
  _tween = machine().tweens.to(*this, tweenDuration(), {{&_moving, target}}, {.update = {*this, step}});
}

}  // namespace core
