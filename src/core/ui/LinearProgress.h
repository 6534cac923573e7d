#pragma once

#include "core/ui/Progress.h"

namespace core {

// A bar with a meter that fills along one axis. Its picture is cropped, not squeezed.
class LinearProgress : public Progress {
 public:
  enum Axis { HORIZONTAL_SCALE, VERTICAL_SCALE };
  static constexpr double TWEEN_DURATION = 0.7;  // seconds

  // It grows to the right or upwards; inverted, to the left or downwards.
  LinearProgress(platform::Region bar, platform::Region meter, platform::Point meterPos = {},
                 bool tweened = false, Axis axis = HORIZONTAL_SCALE, bool invertDirection = false)
      : Progress(std::move(meter), invertDirection, tweened),
        _barPicture(std::move(bar)),
        _meterPos(meterPos),
        _axis(axis) {}

  platform::Image& bar() { return *_bar; }
  Axis axis() const { return _axis; }

  // Where the meter's end stands at a value, in the parent's units; (0, 0) without a parent.
  platform::Point getValuePosition(double value);
  platform::Point currentPosition() { return getValuePosition(this->value()); }
  platform::Point originPosition() const { return {_meter->x, _meter->y}; }  // where it grows from

 protected:
  void made() override;
  double tweenDuration() const override { return TWEEN_DURATION; }
  void fill(double share) override;

 private:
  platform::Region _barPicture;
  platform::Point _meterPos;
  Axis _axis;
  std::shared_ptr<platform::Image> _bar;
};

}  // namespace core
