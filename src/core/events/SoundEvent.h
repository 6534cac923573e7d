#pragma once

#include "platform/base/Dispatcher.h"

namespace core {

// The player presses a switch of the settings panel.
struct SoundEvent {
  static constexpr platform::EventType<> TOGGLE_MUSIC{"toggleMusic"};
  static constexpr platform::EventType<> TOGGLE_SOUNDS{"toggleSounds"};
};

}  // namespace core
