#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game {

// What a phone remembers of the active user, for starts without the server. The page asks the server.
struct PlayerStore {
  static void save(std::string_view key, platform::Value value);
};

}  // namespace game
