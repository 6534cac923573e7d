#pragma once

#include "platform/base/Owner.h"
#include "platform/time/Clock.h"

namespace game {

// Levels played against the recorded game of another player.
class TournamentSystem : public platform::Owner {
 public:
  bool userNeverPlayed() const;
  bool playingNowTGame = false;
  bool disableTGameForUser = false;  // the player has to watch
  int currRound = 1;                 // of the tournament

  // In such a game.
  bool isBotWon = false;
  bool isBotFinishedPlaying = false, hasBotMetAllTasks = false;
  bool isPlayerTimerOn = false;      // the last minute runs
  bool isTimerForPlayerEnd = false;  // and has ended the game

  // The leaderboard begins anew each day.
  inline static int lbResetSeconds = 0;  // until then, as the server said
  void initTDailyRefreshTimer();         // counts on from there

 private:
  void onDailyTick();

  int _dailySeconds = 0;
  platform::Clock::Id _dailyTimer = 0;
};

}  // namespace game
