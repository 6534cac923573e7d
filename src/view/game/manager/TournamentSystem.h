#pragma once

#include "platform/base/Owner.h"

namespace game {

// Levels played against the recorded game of another player.
class TournamentSystem : public platform::Owner {
 public:
  bool playingNowTGame = false;
  bool disableTGameForUser = false;  // the player has to watch

  // In such a game.
  bool isBotWon = false;
  bool isBotFinishedPlaying = false, hasBotMetAllTasks = false;
  bool isPlayerTimerOn = false;      // the last minute runs
  bool isTimerForPlayerEnd = false;  // and has ended the game
};

}  // namespace game
