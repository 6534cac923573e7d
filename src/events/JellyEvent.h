#pragma once

#include <string>

#include "platform/base/Dispatcher.h"

namespace game {

// Covers under the pieces.
struct JellyEvent {
  using Type = platform::EventType<JellyEvent>;
  static constexpr Type CLEAR_JELLY{"clearJelly"};  // one layer
  static constexpr Type ADD_JELLY{"addJelly"};

  int row = 0, column = 0;
  std::string jellyType;
};

}  // namespace game
