#pragma once

#include <string_view>

#include "platform/base/Owner.h"

namespace game {

// Levels played against the recorded game of another player.
class TournamentSystem : public platform::Owner {
 public:
  bool playingNowTGame = false;
  bool disableTGameForUser = false;  // the player has to watch
  bool isBotWon = false;
};

}  // namespace game
