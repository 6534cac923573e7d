#pragma once

#include "platform/base/Dispatcher.h"

namespace game {

// The player's lives.
struct LifeEvent {
  using Type = platform::EventType<LifeEvent>;
  static constexpr Type LIVES_CHANGE{"livesChange"};
  static constexpr Type LIVES_TICK{"livesTick"};
};

}  // namespace game
