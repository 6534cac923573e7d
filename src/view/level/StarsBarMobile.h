#pragma once

#include "view/level/StarMeter.h"

namespace game {

// The star meter of phones: a dial in the top strip, round the moves left.
class StarsBarMobile : public StarMeter {
 public:
  StarsBarMobile() : StarMeter(0.3, 0.5) {}

 protected:
  void made() override;
  void createMeter() override;
  void fill(double share) override;

 private:
  std::shared_ptr<platform::Shape> _sap;
  std::shared_ptr<platform::Image> _progress;
};

}  // namespace game
