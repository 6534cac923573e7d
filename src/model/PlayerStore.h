#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game {

// Stores data of the active user on a phone, for starts without the server.
struct PlayerStore {
  static void save(std::string_view key, platform::Value value);
  // Whole seconds since a record with a "timeStamp" was stored.
  static double age(const platform::Value& record);
};

}  // namespace game
