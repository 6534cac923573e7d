#pragma once

#include <vector>

#include "core/vos/GenericVO.h"

namespace game {

// How the sets of the endless loop are made; `range` says for which sets.
class LoopInfoVO : public core::GenericVO {
 public:
  std::vector<double> range;
  int numLevels = 0;              // steps of a set
  std::vector<int> rewardLevels;  // steps that end with a gift, the last one too
  Value rewards;                  // {coins, lives, helpers} for each gift
  int winCoinReward = 0;          // for each step
  std::vector<int> exactPreset;   // levels by step; 0: drawn
  Value difficultyProbability;    // {levelsRange, difficultyChance} each

  explicit LoopInfoVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override {
    f("range", range), f("numLevels", numLevels), f("rewardLevels", rewardLevels), f("rewards", rewards);
    f("winCoinReward", winCoinReward), f("exactPreset", exactPreset);
    f("difficultyProbability", difficultyProbability);
  }
};

}  // namespace game
