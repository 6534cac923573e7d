#pragma once

#include "core/ui/LinearProgress.h"
#include "platform/display/Touch.h"
#include "view/level/StarMeter.h"

namespace game {

// The star meter of the page: an upright tube.
class StarsBar : public StarMeter {
 public:
  StarsBar() : StarMeter(0.3, 0.65) {}

 protected:
  void made() override;
  void createMeter() override;
  void fill(double share) override { _meter->value(share); }

 private:
  void onTouch(const platform::TouchEvent& event);

  std::shared_ptr<core::LinearProgress> _meter;
};

}  // namespace game
