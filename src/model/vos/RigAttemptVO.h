#pragma once

#include <vector>

#include "core/vos/GenericVO.h"

namespace game {

// What the difficulty steering does at the n-th attempt. A chance that isn't given is never met.
class RigAttemptVO : public core::GenericVO {
 public:
  std::vector<double> range;        // the lowest and the highest n, from 1
  std::vector<double> closeChance;  // the share of lost games that nearly made it, lowest and highest
  double rigChance = platform::notGiven;
  double easyModeChance = platform::notGiven;

  explicit RigAttemptVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override {
    f("range", range), f("closeChance", closeChance), f("rigChance", rigChance);
    f("easyModeChance", easyModeChance);
  }
};

}  // namespace game
