#include "model/ProfileModel.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "events/ProductEvent.h"
#include "events/ProfileEvent.h"
#include "model/PlayerStore.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void ProfileModel::made() {
  Owner::made();
  machine().clock.every(1, {*this, [this] { onTick(); }});
}

void ProfileModel::loadProfile(const Value& record) {
  auto stored = record.object<ProfileVO>();
  _profile = std::make_shared<ProfileVO>(stored ? stored->toObject() : record);
  PlayerStore::save("profile", _profile);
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
  root.send(ProfileEvent::TICK);
}

}  // namespace game
