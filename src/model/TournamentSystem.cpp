#include "model/TournamentSystem.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "events/UserEvent.h"
#include "model/ProfileModel.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

bool TournamentSystem::userNeverPlayed() const {
  const ProfileModel& profile = Context::profileModel();
  return profile.winsAmount() == 0 && profile.lossesAmount() == 0;
}

void TournamentSystem::initTDailyRefreshTimer() {
  _dailySeconds = lbResetSeconds;
  if (!_dailyTimer) _dailyTimer = machine().clock.every(1, {*this, [this] { onDailyTick(); }});
}

void TournamentSystem::onDailyTick() {
  if (--_dailySeconds < 0) _dailySeconds = 86400;
  Context::dispatcher()->send(UserEvent::TDAILY_TIME_TICK, {.time = _dailySeconds});
}

}  // namespace game
