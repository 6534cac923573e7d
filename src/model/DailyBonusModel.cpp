#include "model/DailyBonusModel.h"

#include "core/utils/ObjectUtil.h"

namespace game {

void DailyBonusModel::loadDailyBonus(const Value& record) {
  _loaded = true;
  _freeSpin = core::ObjectUtil::toBoolean(record["freeSpin"], true);
  _returnDays = core::ObjectUtil::toInt(record["returnDays"], 1);
}

}  // namespace game
