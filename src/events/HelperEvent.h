#pragma once

#include <memory>
#include <string>

#include "platform/base/Dispatcher.h"

namespace game {

class Gem;

// Boosters, which the game calls helpers.
struct HelperEvent {
  using Type = platform::EventType<HelperEvent>;
  static constexpr Type HELPERS_DATA_CHANGE{"helpersDataChange"};
  static constexpr Type HELPER_DATA_CHANGE{"helperDataChange"};
  static constexpr Type MESSAGES_CHANGE{"messagesChange"};
  static constexpr Type ACTIVATE_HELPER{"activateHelper"};  // the player has taken it; the board goes on
  static constexpr Type USE_HELPER{"useHelper"};            // aimed: helperGem or dragonRow
  static constexpr Type HELPER_USED{"helperUsed"};          // the booster has done its work
  static constexpr Type COOLDOWN_TICK{"coolDownTick"};

  std::string helper;  // its name: "smash", "dragon" ...
  int dragonRow = 0;
  std::shared_ptr<Gem> helperGem;
};

}  // namespace game
