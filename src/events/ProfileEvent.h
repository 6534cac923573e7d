#pragma once

#include "platform/base/Dispatcher.h"

namespace game {

// The profile's timers.
struct ProfileEvent {
  using Type = platform::EventType<ProfileEvent>;
  static constexpr Type TICK{"ProfileEvent::Tick"};  // each second; timePassed
  static constexpr Type COOLDOWN_TICK{"ProfileEvent::coolDownTick"};
  static constexpr Type SALE_COOLDOWN_TICK{"ProfileEvent::saleCoolDownTick"};

  int cooldown = 0;    // seconds left
  int timePassed = 0;  // since the last tick
};

}  // namespace game
