#pragma once

#include "platform/base/Value.h"

namespace game {

// Statistics of adverts that were watched for a reward. `placement` says where.
struct AdvertStats {
  static void addWatched(const char* placement);
  // `reward` holds the currency's name, value and type, and what else there is to tell.
  static void addAward(const char* placement, platform::Value reward);
};

}  // namespace game
