#pragma once

#include <memory>
#include <string_view>

#include "model/TournamentBrackets.h"
#include "model/TournamentCountdown.h"
#include "model/TournamentSessionPlayer.h"
#include "model/TournamentSessionRecorder.h"
#include "util/SecondsPassed.h"

namespace game {

struct GameEvent;
struct UserEvent;

// The referee of tournaments: three rounds, in each a level against the recorded game of another player. The
// player wins a round by meeting the goals first, or by having as many points as the opponent when time is
// up. Views aren't known here. They hear what the opponent does (GameEvent::BOT_MAKE_ACTION) and how the
// countdowns stand (TOURNAMENT_TIMER_TICK).
class TournamentSystem : public platform::Owner {
 public:
  bool userNeverWon() const;  // a whole tournament
  bool userNeverPlayed() const;
  bool isNew() const;  // open to the player, who has never been there
  // In this run, a tournament game has ended, and a tournament was won.
  bool firstGameEnd = false, firstTournamentEnd = false;

  // The tournament that runs; null when there is none.
  const std::shared_ptr<TournamentBrackets>& brackets() const { return _brackets; }
  const std::shared_ptr<TournamentBrackets>& openBrackets();  // goes on with the last one, or begins one
  int currRound() const { return _brackets ? _brackets->currRound() : 1; }
  bool isFinal() const;
  void leaveTournament();  // the player gives it up
  void keepBrackets();     // in his store, for the next start

  // A game, from the game screen's first step to its last.
  bool playingNowTGame = false;
  bool disableTGameForUser = false;       // the player has to watch
  int forcedLevel = 0, forcedRecord = 0;  // the level and the recorded game of testers and beginners; 0 = any
  void beginTournamentGame();
  void beginSession();  // the board takes play: the opponent begins, too, and the round is used up
  void cancelGame();    // there is no level to play
  TournamentSessionPlayer& bot() const { return *_bot; }

  // What its end depends on.
  void userExit() { _bot->stopPlaying(); }
  void userEndWithOutOfMoves();
  void winOrSecondChanceOnOutOfMoves();
  void userDeclinedSecondChance();
  void giveSecondChanceToUser();  // he has more moves: his countdown, if it runs, begins anew
  void holdTimer(bool isHeld) { _playerTimer->isHeld = isHeld; }
  bool isBotWon() const { return playingNowTGame && _session.isBotWon; }
  bool isBotFinishedPlaying() const { return _session.isBotFinishedPlaying; }
  bool isPlayerTimerOn() const { return _session.isTimeLimited; }
  bool isTimerForPlayerEnd() const { return _session.isTimerForUserEnd; }
  const TournamentCountdown& playerTimer() const { return *_playerTimer; }

  // After it.
  void gatheringAndSendStatsAboutTGame(bool isWinner);
  void makeDecisionAboutRecordSaving(bool isWinner, platform::Call<std::string_view> onStored = {},
                                     platform::Call<> onFailed = {});
  void endRound(bool isWon);  // and the tournament with a lost round, or with the last one
  bool recordIsValid() const { return _recordIsValid; }

  // The leaderboard begins anew each day.
  inline static int lbResetSeconds = 0;  // until then, as the server said
  void initTDailyRefreshTimer();         // counts on from there

 protected:
  void made() override;

 private:
  struct Session {
    bool hasBegun = false;
    bool isTimeLimited = false;      // the opponent is through, the player's countdown began
    bool isTimerForUserEnd = false;  // and has ended
    bool isUserEndWithOutOfMoves = false;
    bool isBotWon = false;
    bool isBotFinishedPlaying = false;
  };

  void registerTournamentStart();
  bool isUndecided() const;
  void clearGame();
  void onFinalExplosionBegin();
  void onBotFinishesPlaying();
  void onTimerEnd(const GameEvent& event);
  void onTimeOver();
  bool waitsForBoard(void (TournamentSystem::*decide)());
  void onAppReactivation(const UserEvent& event);
  void endTournamentGameSession();
  void loseTournament();
  void finalGameEnd();
  bool isPlayerWinning() const;
  void funnel(const std::string& step) const;  // of a player's first tournament
  void onDailyTick();

  std::shared_ptr<TournamentBrackets> _brackets;  // of the round that comes next, as soon as one is won
  Session _session;
  std::shared_ptr<TournamentSessionPlayer> _bot;
  std::shared_ptr<TournamentSessionRecorder> _recorder;
  std::shared_ptr<TournamentCountdown> _playerTimer, _botTimer;
  bool _recordIsValid = false;
  int _dailySeconds = 0;
  SecondsPassed _secondsPassed;
  platform::Clock::Id _dailyTimer = 0;
};

}  // namespace game
