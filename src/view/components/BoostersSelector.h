#pragma once

namespace game {

// The boosters to take into a level.
class BoostersSelector {
 public:
  inline static bool AUTO_SELECT_BOOSTERS = false;  // those that the player has are chosen already
};

}  // namespace game
