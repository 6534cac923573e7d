#pragma once

#include "model/vos/RigEasyModeVO.h"

namespace game {

// The rules of the difficulty steering for a range of levels.
class RigSegmentVO : public core::GenericVO {
 public:
  std::vector<double> levelsRange;     // the first and the last one
  std::vector<RigAttemptVO> attempts;  // all that were ever lost, and this one
  RigEasyModeVO easyMode;

  explicit RigSegmentVO(const Value& obj = {}) : easyMode(obj["easyMode"]) {
    fromObject(obj);
    for (const Value& attempt : obj["attempts"].items()) attempts.emplace_back(attempt);
  }
  void fields(Fields& f) override { f("levelsRange", levelsRange); }
};

}  // namespace game
