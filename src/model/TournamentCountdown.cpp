#include "model/TournamentCountdown.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/utils/DisplayUtil.h"
#include "events/GameEvent.h"
#include "events/UserEvent.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void TournamentCountdown::made() {
  Owner::made();
  if (SetupMap::PLATFORM == core::DisplayUtil::IOS_SYSTEM)  // its timers stand still in the background
    Context::dispatcher()->on<&TournamentCountdown::onAppReactivation>(UserEvent::APP_REACTIVATE_TIME, *this);
}

void TournamentCountdown::onAppReactivation(const UserEvent& event) { _absence = double(event.time); }

void TournamentCountdown::start(int seconds) {
  stop();
  _active = true;
  _seconds = seconds;
  _absence = 0;
  _timer = machine().clock.every(1, {*this, [this] { tick(); }});
  tick();
}

void TournamentCountdown::stop() {
  _active = false;
  machine().clock.cancel(_timer);
}

void TournamentCountdown::tick() {
  if (isHeld) return;
  Context::dispatcher()->send(GameEvent::TOURNAMENT_TIMER_TICK, {.isBot = _isBot, .seconds = _seconds});
  _seconds = int(_seconds - 1 - _absence / 1000);
  _absence = 0;
  if (_seconds >= 0) return;
  machine().clock.cancel(_timer);
  Context::dispatcher()->send(GameEvent::TOURNAMENT_TIMER_ENDS, {.isBot = _isBot});
}

}  // namespace game
