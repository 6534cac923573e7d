#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace core {

// A meter for a value between two limits, which it reaches at once or by and by.
class Progress : public platform::Container {
 public:
  platform::Call<> tweenUpdate;  // at each step of a tween
  bool tweened;

  void setLimits(double min, double max, double defaultCurrent = 0);  // shown at once
  double value() const { return _value; }  // the one that is shown, also on the way
  void value(double value);
  void initialValue(double value);  // at once, in any case
  double minValue() const { return _minValue; }
  double maxValue() const { return _maxValue; }
  platform::Image& meter() { return *_meter; }

 protected:
  Progress(platform::Region meter, bool invertDirection, bool tweened)
      : tweened(tweened), _picture(std::move(meter)), _inverted(invertDirection) {}
  void made() override;
  virtual double tweenDuration() const = 0;
  virtual void fill(double share) = 0;  // 0 to 1
  void show(double value);

  platform::Region _picture;
  std::shared_ptr<platform::Image> _meter;
  bool _inverted;

 private:
  double _minValue = 0, _maxValue = 1, _value = 0;
  double _moving = 0;
  std::shared_ptr<platform::Tween> _tween;
};

}  // namespace core
