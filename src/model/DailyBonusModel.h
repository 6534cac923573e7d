#pragma once

#include <string>

#include "platform/base/Owner.h"

namespace game {

class DailyBonusModel : public platform::Owner {
 public:
  using Value = platform::Value;
  inline static Value PAY_TABLE, RETURN_DAYS, FRIEND_BONUS, MAX_FRIENDS_BONUS, SPIN_COST;
  inline static std::string PRIZES_CURRENCY, SPIN_COST_CURRENCY;
  void loadDailyBonus(const Value& record);

 private:
  bool _loaded = false, _freeSpin = false;
  int _returnDays = 0;
};

}  // namespace game
