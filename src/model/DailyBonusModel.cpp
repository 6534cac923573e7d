#include "model/DailyBonusModel.h"

#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/PopUpManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenPanelEvent.h"
#include "model/FriendsModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"

using namespace platform;

namespace game {
namespace {

constexpr int mostDays = 9999, mostCoins = 1'000'000;

void open(const OpenPanelEvent::Type& panel, const Value& initObj) {
  Context::dispatcher()->send(panel, {.initObj = initObj});
}

// While quests or tournaments are new to the player, their lessons come first.
bool isSaleDue() {
  const UserModel& user = Context::userModel();
  return SetupMap::FACEBOOK_SALE_MODE != 0 && !user.questsAreNew() && !Context::tourneySystem().isNew() &&
         !SetupMap::FIRST_RUN;
}

}  // namespace

void DailyBonusModel::loadDailyBonus(const Value& record) {
  _loaded = true;
  _day = today();
  _freeSpin = core::ObjectUtil::toBoolean(record["freeSpin"], true);
  _returnDays = std::clamp(core::ObjectUtil::toInt(record["returnDays"], 1), 1, mostDays);
}

void DailyBonusModel::spinSlots(const Call<const Value&>& callback, const Call<const Value&>& onError) {
  if (!_service) _service = make<core::RemoteService>("DailyBonusService");
  bool paid = !freeSpin();
  auto onResult = [this, callback, onError, paid](const Value& prize) {
    if (prize.isMap()) {  // there are fewer coins: an answer was lost, or they were spent in another page
      UserModel& user = Context::userModel();
      if (!Context::serverQueue().hasCallsInQueue()) user.alterCoins(prize["coins"].whole() - user.coins());
      return onError(prize);
    }
    onSpun(prize, paid);
    if (!callback.alive()) return collect();
    callback(prize);
  };
  core::AsyncToken::watch(_service->call("spin", paid), {*this, onResult}, onError);
}

void DailyBonusModel::onSpun(const Value& prize, bool paid) {
  _spinBonus = std::clamp(core::ObjectUtil::toInt(prize), 0, mostCoins);
  _isPrizeDue = true;
  if (paid) return Context::userModel().alterCurrency(-SPIN_COST, SPIN_COST_CURRENCY);
  _returnDays = returnDays();
  _day = today();
  _freeSpin = false;
}

void DailyBonusModel::collect() {
  if (!std::exchange(_isPrizeDue, false)) return;
  int won = _spinBonus + returnBonus() + friendsBonus();
  Context::userModel().alterCurrency(won, PRIZES_CURRENCY);
  Context::callsMap().addStatsEvent(
      "daily_bonus_award",
      Value::map({{"currencyType", PRIZES_CURRENCY}, {"currencyAward", std::to_string(won)}}));
  Context::callsMap().sendStatsEvents();
}

void DailyBonusModel::tryDailyBonus() {
  // A day without a spin counts, too.
  if (daysSince() > 0) loadDailyBonus(Value::map({{"returnDays", returnDays()}}));
  bool isBonusDue = SetupMap::TOGGLE_DAILY_BONUS && ENABLE_DAILY_BONUS && !SetupMap::FIRST_RUN &&
                    Context::isOnline() && !Context::isUnidentified() && freeSpin() && !shownAutomatically &&
                    !Context::tutorialsModel().isTutorialDisplayed() &&
                    Context::popUpManager().panelsNo() == 0;
  if (isBonusDue) {
    shownAutomatically = true;
    open(OpenPanelEvent::DAILY_BONUS_PANEL, Value::map({{"shownAutomatically", true}}));
  } else if (!saleShownAutomatically && isSaleDue()) {
    saleShownAutomatically = true;
    open(OpenPanelEvent::ADD_CURRENCY_PANEL, UserModel::COINS_CURRENCY);
  } else {
    tryDeal();
  }
}

void DailyBonusModel::tryDeal() {
  if (SetupMap::DEAL_ALLOWED && SetupMap::SHOW_DEAL_POPUP && !dealsShownAutomatically)
    open(OpenPanelEvent::DEALS_PANEL, Value::map({{"shownAutomatically", true}}));
}

// By the server's clock: until its midnight it would only tell the last free spin's prize again.
int64_t DailyBonusModel::today() { return Context::userModel().user()->currentTime / 86'400; }

int DailyBonusModel::returnDays() const {
  if (daysSince() <= 0) return _returnDays;
  return daysSince() == 1 ? std::min(_returnDays + 1, int(RETURN_DAYS.size())) : 1;
}

int DailyBonusModel::returnBonus() const { return RETURN_DAYS[returnDays() - 1].whole(); }

int DailyBonusModel::friendsBonus() const {
  return std::min(FRIEND_BONUS * int(Context::friendsModel().gameFriends().size()), MAX_FRIENDS_BONUS);
}

}  // namespace game
