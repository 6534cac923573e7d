#pragma once

#include <vector>

#include "model/vos/RigAttemptVO.h"

namespace game {

// Who gets the easy mode: players who have rested, and have lost often or nearly won.
class RigEasyModeVO : public core::GenericVO {
 public:
  std::vector<RigAttemptVO> attempts;  // counted from when the player's data was loaded
  double hoursAfterLastAttempt = platform::notGiven, hoursAfterFirstAttempt = platform::notGiven;
  int closeAttempts = 0, failedAttempts = 0, failedAttempts2 = 0;

  explicit RigEasyModeVO(const Value& obj = {}) {
    fromObject(obj);
    for (const Value& attempt : obj["attempts"].items()) attempts.emplace_back(attempt);
  }
  void fields(Fields& f) override {
    f("hoursAfterLastAttempt", hoursAfterLastAttempt), f("hoursAfterFirstAttempt", hoursAfterFirstAttempt);
    f("closeAttempts", closeAttempts), f("failedAttempts", failedAttempts);
    f("failedAttempts2", failedAttempts2);
  }
};

}  // namespace game
