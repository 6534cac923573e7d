#pragma once

#include "platform/base/Value.h"

namespace game {

// Statistics of adverts that were watched for a reward. `placement` names the place in the game.
struct AdvertStats {
  static void addWatched(const char* placement);
  // `reward`: the currency's name, value and type, maybe more.
  static void addAward(const char* placement, platform::Value reward);
};

}  // namespace game
