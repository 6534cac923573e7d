#include "model/ProfileModel.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/service/ServerQueue.h"
#include "core/utils/ArrayUtil.h"
#include "events/ProductEvent.h"
#include "events/ProfileEvent.h"
#include "model/PlayerStore.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

void tellServer(const char* method, std::vector<Value> arguments = {}) {
  Context::serverQueue().enqueueCall("ProfileService", method, std::move(arguments));
}

}  // namespace

void ProfileModel::made() {
  Owner::made();
  machine().clock.every(1, {*this, [this] { onTick(); }});
}

void ProfileModel::loadProfile(const Value& record) {
  auto stored = record.object<ProfileVO>();
  Value plain = stored ? stored->toObject() : record;
  _profile = std::make_shared<ProfileVO>(plain);
  if (double passed = PlayerStore::age(plain)) {
    for (int* left : {&_profile->tournamentCooldown, &_profile->specialSale.cooldown})
      *left = int(std::max(0.0, *left - passed));
    if (getSaleCooldown() == 0) _profile->specialSale = {};
  }
  PlayerStore::save("profile", _profile);
}

void ProfileModel::registerTournamentStart() { tellServer("recordTournamentAttempt"); }

void ProfileModel::setStatus(bool waiting) {
  if (waiting) return beginWaitingForNextTournament();
  _profile->tournamentCooldown = 0;
  tellServer("resetTournament");
}

void ProfileModel::beginWaitingForNextTournament() {
  _profile->tournamentCooldown = Context::config()["TOURNAMENT_PARAMS"]["cooldown"].whole();
  tellServer("beginWaitingTournament");
}

void ProfileModel::reportAboutTournamentEnd(bool winner) {
  ++(winner ? _profile->tournamentWins : _profile->tournamentLosses);
  tellServer("tournamentResults", {winner});
}

void ProfileModel::resetTournamentCooldown() {
  setStatus(false);
  Context::dispatcher()->send(ProfileEvent::COOLDOWN_TICK);
}

void ProfileModel::awardTrophy(int trophyId) {
  if (!_profile || core::ArrayUtil::arrayContainsValue(_profile->trophies, trophyId)) return;
  _profile->trophies.push_back(trophyId);
  tellServer("awardTrophy", {trophyId});
}

void ProfileModel::enableSpecialSale(const std::string& saleId) {
  if (!_profile) return;
  _profile->specialSale = {saleId, Context::config()["SPECIAL_SALE_COOLDOWN"].whole()};
  tellServer("enableSpecialSale", {saleId});
  Context::dispatcher()->send(ProductEvent::SPECIAL_SALE_UPDATED);
  Context::dispatcher()->send(ProfileEvent::SALE_COOLDOWN_TICK, {.cooldown = getSaleCooldown()});
}

void ProfileModel::disableSpecialSale(const std::string& saleId) {
  resetSales();
  tellServer("disableSpecialSale", {saleId});
}

void ProfileModel::resetSales() {
  if (!_profile) return;
  _profile->specialSale = {};
  Context::dispatcher()->send(ProductEvent::SPECIAL_SALE_UPDATED);
}

void ProfileModel::onTick() {
  Dispatcher& root = *Context::dispatcher();
  int passed = _secondsPassed();
  if (_profile && _profile->tournamentCooldown > 0) {
    int& left = _profile->tournamentCooldown;
    left = std::max(0, left - passed);
    root.send(ProfileEvent::COOLDOWN_TICK, {.cooldown = left});
  }
  if (_profile && _profile->specialSale.cooldown > 0) {
    int& left = _profile->specialSale.cooldown;
    left = std::max(0, left - passed);
    root.send(ProfileEvent::SALE_COOLDOWN_TICK, {.cooldown = left});
    if (left == 0) resetSales();
  }
  root.send(ProfileEvent::TICK, {.timePassed = passed});
}

}  // namespace game
