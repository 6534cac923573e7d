#pragma once

#include "platform/assets/FileBytes.h"

namespace game {

// The one file with almost all of the game's content and tuning.
class GameData {
 public:
  using Value = platform::Value;

  static platform::Result<Value> read(const platform::FileBytes& file);
  // It has the tables without which the game can't start, and the boosters that levels offer by name.
  static bool isComplete(const Value& data);
  // Gives each table to the class that uses it, in an order: some classes look at others while they load.
  static void handOver(const Value& data);
  static void tuneSteering(const Value& data);  // the difficulty steering's tables alone
};

}  // namespace game
