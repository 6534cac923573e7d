#pragma once

#include "core/ui/Progress.h"
#include "platform/display/Shape.h"

namespace core {

// A meter that is seen through a slice, which grows clockwise from the top. Inverted, the meter empties
// clockwise.
class CircularProgress : public Progress {
 public:
  inline static double TWEEN_DURATION = 1.5;  // seconds

  explicit CircularProgress(platform::Region meter, bool invertDirection = false, bool tweened = false)
      : Progress(std::move(meter), invertDirection, tweened) {}

 protected:
  void made() override;
  double tweenDuration() const override { return TWEEN_DURATION; }
  void fill(double share) override;

 private:
  std::shared_ptr<platform::Shape> _slice;
};

}  // namespace core
