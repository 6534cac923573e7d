#pragma once

#include "platform/base/Dispatcher.h"

namespace game {

// The slot machine of the daily bonus. The first two are sent on the machine itself.
struct SlotsEvent {
  using Type = platform::EventType<SlotsEvent>;
  static constexpr Type SPIN_STARTED{"spinStarted"};
  static constexpr Type SPIN_ENDED{"spinEnded"};
  static constexpr Type DAILY_BONUS_CLOSED{"dailyBonusClosed"};
};

}  // namespace game
