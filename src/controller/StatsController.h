#pragma once

#include <string>
#include <string_view>

#include "platform/base/Owner.h"

namespace game {

// The statistics of the loop of generated sets.
class StatsController : public platform::Owner {
 public:
  static constexpr std::string_view STATS_CURRENCY_TYPE_BOOSTER = "booster",
                                    STATS_CURRENCY_TYPE_SOFT = "soft", STATS_CURRENCY_TYPE_HARD = "hard";
  void specialEventsStat(std::string_view action, bool completed);
  void awardStat(std::string_view currency, int value, std::string_view type, std::string_view currencyType,
                 int level = -1);
};

}  // namespace game
