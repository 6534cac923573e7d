#include "model/DailyBonusModel.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/utils/ObjectUtil.h"
#include "model/FriendsModel.h"
#include "model/UserModel.h"

using namespace platform;

namespace game {

void DailyBonusModel::loadDailyBonus(const Value& record) {
  _loaded = true;
  _freeSpin = core::ObjectUtil::toBoolean(record["freeSpin"], true);
  _returnDays = core::ObjectUtil::toInt(record["returnDays"], 1);
}

void DailyBonusModel::spinSlots(const Call<const Value&>& callback, const Call<const Value&>& onError) {
  if (!_service) _service = make<core::RemoteService>("DailyBonusService");
  bool paid = !_freeSpin;
  auto onResult = [this, callback, paid](const Value& prize) {
    onSpun(prize, paid);
    callback(prize);
  };
  core::AsyncToken::watch(_service->call("spin", paid), {*this, onResult}, onError);
}

void DailyBonusModel::onSpun(const Value& prize, bool paid) {
  _spinBonus = core::ObjectUtil::toInt(prize);
  if (paid)
    Context::userModel().alterCurrency(-SPIN_COST, SPIN_COST_CURRENCY);
  else
    _freeSpin = false;
}

int DailyBonusModel::returnBonus() const { return RETURN_DAYS[_returnDays - 1].whole(); }

int DailyBonusModel::friendsBonus() const {
  return std::min(FRIEND_BONUS * int(Context::friendsModel().gameFriends().size()), MAX_FRIENDS_BONUS);
}

}  // namespace game
