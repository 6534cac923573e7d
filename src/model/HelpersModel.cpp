#include "model/HelpersModel.h"

#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/service/ServerQueue.h"
#include "events/HelperEvent.h"
#include "events/OpenAlertEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/PlayerStore.h"
#include "model/RigModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

void tellServer(const char* method, std::vector<Value> arguments) {
  Context::serverQueue().enqueueCall("HelpersService", method, std::move(arguments));
}

void changed() { Context::dispatcher()->send(HelperEvent::HELPERS_DATA_CHANGE); }
void changed(const HelperVO& helper) {
  Context::dispatcher()->send(HelperEvent::HELPER_DATA_CHANGE, {.helper = helper.name});
}

void tellNoCurrency(const HelperVO& helper) {
  Context::dispatcher()->send(OpenAlertEvent::NO_CURRENCY_ALERT,
                              {.initObj = helper.currency, .offset = Point{0, 10}});
}

bool offeredIn(const HelperVO* helper, std::string_view mode) {
  return helper && (helper->modes.empty() || std::ranges::find(helper->modes, mode) != helper->modes.end());
}

bool isCash(const HelperVO& helper) { return helper.currency == UserModel::CASH_CURRENCY; }

// How the steering treats this attempt.
void addSteering(Value& record) {
  auto level = Context::levelsModel().getLevel(Context::userModel().currentLevel);
  record.set("r", !level || level->rigged);
  record.set("em", !level || RigModel::isEasy());
}

}  // namespace

void HelpersModel::made() {
  Owner::made();
  machine().clock.every(1, {*this, [this] { onTick(); }});
}

void HelpersModel::loadHelpers(const Value& rows) {
  static constexpr const char* columns[] = {"name",     "type",   "cost",  "currency", "allowAsGift",
                                            "minLevel", "params", "modes", "inPackage"};
  _helpers.clear();
  _forcedByAd.clear();
  for (const Value& row : rows.items()) {
    Value fields = Value::map();
    for (int place = 0; const char* column : columns) fields.set(column, row[place++]);
    _helpers.push_back(std::make_shared<HelperVO>(fields));
  }
}

void HelpersModel::loadUserHelpers(const Value& list) {
  if (!list.isList() || _helpers.empty()) return;
  // What isn't in the list he doesn't have: somebody else may have played here before.
  for (const HelperPtr& helper : _helpers) helper->amount = helper->cooldown = 0;
  for (const Value& record : list.items())
    if (HelperPtr helper = getHelper(record["name"].text())) helper->fromObject(record);
  store();
  changed();
}

HelpersModel::HelperPtr HelpersModel::getHelper(std::string_view name) const {
  auto found = std::ranges::find(_helpers, name, &HelperVO::name);
  return found == _helpers.end() ? nullptr : *found;
}

int HelpersModel::getAmount(std::string_view name) const {
  HelperPtr helper = getHelper(name);
  return helper ? helper->amount : 0;
}

int HelpersModel::getCooldown(std::string_view name) const {
  HelperPtr helper = getHelper(name);
  return helper ? helper->cooldown : 0;
}

HelpersModel::Helpers HelpersModel::ofType(std::string_view type) const {
  Helpers found;
  std::ranges::copy_if(_helpers, std::back_inserter(found),
                       [type](const HelperPtr& helper) { return helper->type == type; });
  return found;
}

HelpersModel::Helpers HelpersModel::filterByMode(const Helpers& helpers, std::string_view mode) const {
  Helpers offered;
  std::ranges::copy_if(helpers, std::back_inserter(offered),
                       [mode](const HelperPtr& helper) { return offeredIn(helper.get(), mode); });
  return offered;
}

std::vector<std::string> HelpersModel::filterByMode(const std::vector<std::string>& names,
                                                    std::string_view mode) const {
  std::vector<std::string> offered;
  std::ranges::copy_if(names, std::back_inserter(offered),
                       [&](const std::string& name) { return offeredIn(getHelper(name).get(), mode); });
  return offered;
}

HelpersModel::HelperPtr HelpersModel::getJustUnlockedBooster() const {
  auto found = std::ranges::find_if(_helpers, [](const HelperPtr& helper) {
    return (helper->type == PRE_LEVEL_TYPE || helper->type == IN_GAME_TYPE) &&
           helper->minLevel == Context::userModel().currentLevel;
  });
  return found == _helpers.end() ? nullptr : *found;
}

// A package is paid in coins, whatever its price is named in.
bool HelpersModel::buyHelperPackage(std::string_view name) {
  HelperPtr helper = getHelper(name);
  if (!helper) return false;
  core::ServerQueue::Together paidAndGot(Context::serverQueue());
  if (!Context::userModel().removeCoins(helper->cost)) {
    tellNoCurrency(*helper);
    return false;
  }
  rewardHelper(name, helper->inPackage);
  if (helper->cost) {
    addPurchaseStats(*helper, false);
    Context::callsMap().sendStatsEvents();
  }
  return true;
}

bool HelpersModel::rewardHelper(std::string_view name, int amount, bool localUpdate) {
  HelperPtr helper = getHelper(name);
  if (!helper || amount == 0) return false;
  helper->amount += amount;
  changed(*helper);
  store();
  if (!localUpdate) tellServer("addHelpers", {name, amount});
  return true;
}

void HelpersModel::addLocalHelper(std::string_view name, int amount) {
  if (rewardHelper(name, amount, true)) changed();
}

void HelpersModel::unrewardHelperLocally(std::string_view name) {
  if (HelperPtr helper = getHelper(name); helper && helper->amount > 0) --helper->amount;
}

void HelpersModel::addPermanentHelper(std::string_view name) {
  HelperPtr helper = getHelper(name);
  if (!helper || helper->type != PERMANENT_TYPE || helper->amount != 0) return;
  helper->amount = 1;
  changed();
  store();
  tellServer("addHelper", {name});
}

bool HelpersModel::useHelper(std::string_view name) {
  HelperPtr helper = getHelper(name);
  if (!helper || name == LIFE_GIFT) return false;
  if (name == DETONATE_ANIMALS && !Context::gameModel().canUseDetonateAnimals()) return false;
  if (name == SHUFFLE) {
    if (helper->cost && !payUse(*helper)) return false;
    Context::dispatcher()->send(HelperEvent::ACTIVATE_HELPER, {.helper = helper->name});
    return true;
  }
  if (helper->amount > 0) {
    if (helper->type != IN_GAME_TYPE) spend(name);
  } else {
    if (helper->type != FIXED_GAME_TYPE || !payUse(*helper)) return false;
    addUseStats(*helper);
  }
  Context::dispatcher()->send(HelperEvent::ACTIVATE_HELPER, {.helper = helper->name});
  return true;
}

void HelpersModel::spend(std::string_view name) {
  HelperPtr helper = getHelper(name);
  if (!helper || helper->amount == 0) return;
  --helper->amount;
  changed();
  changed(*helper);
  store();
  tellServer("removeHelper", {helper->name});
  addUseStats(*helper);
}

bool HelpersModel::payUse(const HelperVO& helper) {
  UserModel& user = Context::userModel();
  if (!(isCash(helper) ? user.removeCash(helper.cost) : user.removeCoins(helper.cost))) {
    tellNoCurrency(helper);
    return false;
  }
  addPurchaseStats(helper, true);
  return true;
}

void HelpersModel::addUseStats(const HelperVO& helper) {
  const UserModel& user = Context::userModel();
  const GameModel& play = Context::gameModel();
  Value record = Value::map({{"level_id", user.currentLevel},
                             {"helper_id", helper.name},
                             {"quest_id", user.currentQuestNum()},
                             {"movesAdded", play.additionalMoves()},
                             {"attempt_number", play.currAttemptsNum}});
  addSteering(record);
  Context::callsMap().addStatsEvent("helper_use", record);
  Context::callsMap().sendStatsEvents();
}

void HelpersModel::addPurchaseStats(const HelperVO& helper, bool atUse) {
  const UserModel& user = Context::userModel();
  const GameModel& play = Context::gameModel();
  bool& afterPurchase = isCash(helper) ? buyAfterCashPurchase : buyAfterCoinsPurchase;
  CallsMap::isBuyer = true;
  Value record = Value::map({{"level_id", user.currentLevel},
                             {"helper_id", helper.name},
                             {"currencyType", helper.currency},
                             {"currencyCost", helper.cost}});
  if (atUse) record.set("attempt_number", play.currAttemptsNum);
  record.set("quest_id", user.currentQuestNum());
  if (atUse) record.set("movesAdded", play.additionalMoves());
  record.set("afterPurchase", std::exchange(afterPurchase, false));
  addSteering(record);
  Context::callsMap().addStatsEvent("helper", record);
}

void HelpersModel::makeZeroCost(std::string_view name) {
  HelperPtr helper = getHelper(name);
  if (!helper || helper->cost == 0) return;  // a lesson that begins again keeps the normal one
  _normalCosts[helper->name] = helper->cost;
  helper->cost = 0;
  changed();
}

void HelpersModel::restoreNormalCost(std::string_view name) {
  auto normal = _normalCosts.find(name);
  if (normal == _normalCosts.end() || normal->second == 0) return;
  if (HelperPtr helper = getHelper(name)) helper->cost = normal->second;
}

void HelpersModel::restoreAllCosts() {
  for (const HelperPtr& helper : _helpers) restoreNormalCost(helper->name);
}

void HelpersModel::onTick() {
  int passed = _secondsPassed();
  for (const HelperPtr& helper : _helpers)
    if (helper->cooldown > 0) {
      helper->cooldown -= passed;
      Context::dispatcher()->send(HelperEvent::COOLDOWN_TICK);
    }
}

void HelpersModel::store() {
  Value list = Value::list();
  for (const HelperPtr& helper : _helpers) {
    Value record = helper->toObject();
    if (auto normal = _normalCosts.find(helper->name); normal != _normalCosts.end() && helper->cost == 0)
      record.set("cost", normal->second);  // what a lesson lends is over with the next start
    list.push(record);
  }
  PlayerStore::save("helpers", list);
}

}  // namespace game
