#include "model/TournamentSystem.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/StorageManager.h"
#include "core/service/ServerQueue.h"
#include "events/GameEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/UserEvent.h"
#include "model/GameModel.h"
#include "model/ProfileModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

const Value& settings() { return Context::config()["TOURNAMENT_PARAMS"]; }

}  // namespace

void TournamentSystem::made() {
  Owner::made();
  clearGame();
  Dispatcher& root = *Context::dispatcher();
  root.on<&TournamentSystem::onFinalExplosionBegin>(GameEvent::FINAL_EXPLOSTION_BEGIN, *this);
  root.on<&TournamentSystem::onBotFinishesPlaying>(GameEvent::BOT_FINISHES_PLAYING, *this);
  root.on<&TournamentSystem::onTimerEnd>(GameEvent::TOURNAMENT_TIMER_ENDS, *this);
  root.on<&TournamentSystem::onAppReactivation>(UserEvent::APP_REACTIVATE_TIME, *this);
  root.on<&TournamentSystem::endTournamentGameSession>(GameEvent::END_TOURNAMENT_GAME_SESSION, *this);
  root.on(UserEvent::USER_LOGOUT, {*this, [this] { _brackets = nullptr; }});  // each account has its own
}

bool TournamentSystem::userNeverWon() const { return Context::profileModel().winsAmount() == 0; }

bool TournamentSystem::isNew() const {
  return SetupMap::TOURNAMENT_MODE && userNeverPlayed() && Context::profileModel().tournamentCooldown() == 0;
}

bool TournamentSystem::userNeverPlayed() const {
  return userNeverWon() && Context::profileModel().lossesAmount() == 0;
}

// The tournament.

const std::shared_ptr<TournamentBrackets>& TournamentSystem::openBrackets() {
  if (!_brackets) _brackets = make<TournamentBrackets>(Context::storageManager().userData()["tournament"]);
  return _brackets;
}

void TournamentSystem::keepBrackets() {
  core::StorageManager& storage = Context::storageManager();
  if (_brackets)
    storage.userData().set("tournament", _brackets->toObject());
  else
    storage.userData().erase("tournament");
  storage.flushData();
}

bool TournamentSystem::isFinal() const { return currRound() == SetupMap::TOURNAMENT_ROUNDS; }

// From here on, a player who ends the program before the last goal has lost the tournament.
void TournamentSystem::registerTournamentStart() {
  ProfileModel& profile = Context::profileModel();
  core::ServerQueue::Together attemptAndWait(Context::serverQueue());
  Context::storageManager().userData().erase("tournament");
  if (currRound() == 1) profile.registerTournamentStart();
  profile.beginWaitingForNextTournament();
}

// A tournament isn't lost before its first round has begun, nor without other players.
void TournamentSystem::leaveTournament() {
  if (_brackets && (currRound() == 1 || _brackets->users() == TournamentBrackets::Users::missing))
    _brackets = nullptr;
  else
    loseTournament();
}

void TournamentSystem::loseTournament() {
  _brackets = nullptr;
  core::ServerQueue::Together waitAndResult(Context::serverQueue());
  keepBrackets();
  Context::profileModel().beginWaitingForNextTournament();
  Context::profileModel().reportAboutTournamentEnd(false);
}

// A game.

void TournamentSystem::clearGame() {
  playingNowTGame = disableTGameForUser = false;
  _session = {};
  _bot = make<TournamentSessionPlayer>();
  _recorder = make<TournamentSessionRecorder>();
  _playerTimer = make<TournamentCountdown>(false);
  _botTimer = make<TournamentCountdown>(true);
}

void TournamentSystem::beginTournamentGame() {
  if (playingNowTGame) return;
  clearGame();
  playingNowTGame = true;
  funnel("startRound_" + std::to_string(currRound()));
}

void TournamentSystem::beginSession() {
  if (!playingNowTGame) return;
  _session.hasBegun = true;
  registerTournamentStart();
  CallsMap::generateRoundHash();
  _recorder->beginRecording();
  _bot->beginPlaying();
}

void TournamentSystem::cancelGame() {
  if (playingNowTGame) clearGame();
}

bool TournamentSystem::isUndecided() const { return playingNowTGame && Context::gameModel().started(); }

// The player has met all goals, with moves to spare.
void TournamentSystem::onFinalExplosionBegin() {
  if (!isUndecided()) return;
  Context::dispatcher()->send(GameEvent::BEGIN_T_UI_GRAYOUT_BOT);
  _bot->stopPlaying();
  _playerTimer->stop();
}

void TournamentSystem::onBotFinishesPlaying() {
  if (!isUndecided()) return;
  _session.isBotFinishedPlaying = true;
  if (_session.isUserEndWithOutOfMoves) return finalGameEnd();
  if (Context::gameModel().isWon()) return;
  if (std::exchange(_session.isTimeLimited, true)) return;
  _playerTimer->start(settings()["timerForEnd"].whole());
}

void TournamentSystem::onTimerEnd(const GameEvent& event) {
  if (!event.isBot) return onTimeOver();
  if (isUndecided()) finalGameEnd();
}

void TournamentSystem::onTimeOver() {
  if (!isUndecided() || waitsForBoard(&TournamentSystem::onTimeOver)) return;
  _session.isTimerForUserEnd = true;
  winOrSecondChanceOnOutOfMoves();
}

// A move that was made in time counts. While the board still moves, the decision waits, and the player can't
// make another move. Once he has won, there is nothing to decide.
bool TournamentSystem::waitsForBoard(void (TournamentSystem::*decide)()) {
  const GameModel& model = Context::gameModel();
  if (model.isWon()) return true;
  disableTGameForUser = model.boardMoves;
  if (!model.boardMoves) return false;
  machine().tweens.afterFrames(1, {*_playerTimer, [this, decide] { (this->*decide)(); }});
  return true;
}

// A player who stays away too long has lost, unless the opponent hasn't begun yet.
void TournamentSystem::onAppReactivation(const UserEvent& event) {
  if (!isUndecided() || !_session.hasBegun || event.time <= SetupMap::TOURNAMENT_KICKOFF_TIME) return;
  userExit();
  Context::gameModel().endGame(GameModel::END_EXIT);
}

void TournamentSystem::userEndWithOutOfMoves() {
  disableTGameForUser = _session.isUserEndWithOutOfMoves = true;
  if (_session.isTimeLimited) return finalGameEnd();
  _botTimer->start(settings()["timerForEnd"].whole());
}

void TournamentSystem::winOrSecondChanceOnOutOfMoves() {
  if (isPlayerWinning())
    Context::gameModel().endGame(GameModel::END_SUCCESS);
  else
    Context::dispatcher()->send(OpenPanelEvent::TOURNAMENT_SECOND_CHANCE);
}

void TournamentSystem::userDeclinedSecondChance() {
  if (!isUndecided() || waitsForBoard(&TournamentSystem::userDeclinedSecondChance)) return;
  _session.isUserEndWithOutOfMoves = true;
  Context::gameModel().endGame(GameModel::END_MOVESOUT);
}

void TournamentSystem::giveSecondChanceToUser() {
  holdTimer(false);
  if (!isUndecided() || !_session.isTimeLimited) return;
  _session.isTimerForUserEnd = false;
  _playerTimer->start(settings()["minutesAward"].whole() * 60);
}

void TournamentSystem::finalGameEnd() {
  _botTimer->stop();
  _playerTimer->stop();
  bool isWon = isPlayerWinning();
  if (!isWon) _session.isBotWon = disableTGameForUser = true;
  Context::gameModel().endGame(isWon ? GameModel::END_SUCCESS : GameModel::END_FAIL);
}

bool TournamentSystem::isPlayerWinning() const { return _bot->scores() <= Context::gameModel().score(); }

// After the game.

void TournamentSystem::gatheringAndSendStatsAboutTGame(bool isWinner) {
  const UserModel& user = Context::userModel();
  CallsMap& calls = Context::callsMap();
  calls.addStatsEvent("mq_tournament", Value::map({{"can_id", std::to_string(_bot->recordId())},
                                                   {"out_of_moves", _session.isUserEndWithOutOfMoves},
                                                   {"moves_left", CallsMap::movesLeftAtEnding},
                                                   {"game_duration", _recorder->totalGameTime()},
                                                   {"round_number", currRound()},
                                                   {"is_final", isFinal()},
                                                   {"max_lvl", user.nextLevel()},
                                                   {"mp_lvl_id", user.currentLevel},
                                                   {"user_winner", isWinner}}));
  calls.sendStatsEvents();
}

// Only games that were played to their end, in time, are kept for other players to meet.
void TournamentSystem::makeDecisionAboutRecordSaving(bool isWinner, Call<std::string_view> onStored,
                                                     Call<> onFailed) {
  bool isWhole = isWinner || _session.isUserEndWithOutOfMoves;
  _recordIsValid = isWhole && !_session.isTimerForUserEnd;
  _recorder->endRecordingAndSave(_bot->recordId(), _recordIsValid, isWinner, std::move(onStored),
                                 std::move(onFailed));
}

void TournamentSystem::endRound(bool isWon) {
  if (!isWon) return loseTournament();
  ProfileModel& profile = Context::profileModel();
  core::ServerQueue::Together all(Context::serverQueue());
  profile.setStatus(false);
  if (isFinal()) {
    _brackets = nullptr;
    funnel("winTournament");
    firstTournamentEnd = true;
    profile.reportAboutTournamentEnd(true);
  } else if (_brackets) {
    funnel("winRound_" + std::to_string(currRound()));
    _brackets->prepareToNextRound();
  }
  keepBrackets();
}

// The record stays until the next game, for TournamentInfoAlert.
void TournamentSystem::endTournamentGameSession() {
  if (!playingNowTGame) return;
  playingNowTGame = disableTGameForUser = false;
  firstGameEnd = true;
  _bot->stopPlaying();
  _playerTimer->stop();
  _botTimer->stop();
}

void TournamentSystem::funnel(const std::string& step) const {
  if (userNeverPlayed() && !firstTournamentEnd) Context::callsMap().funnelT(step);
}

// The leaderboard.

void TournamentSystem::initTDailyRefreshTimer() {
  _dailySeconds = lbResetSeconds;
  if (!_dailyTimer) _dailyTimer = machine().clock.every(1, {*this, [this] { onDailyTick(); }});
}

void TournamentSystem::onDailyTick() {
  _dailySeconds -= _secondsPassed();
  while (_dailySeconds < 0) _dailySeconds += 86401;  // 0 is told, too
  Context::dispatcher()->send(UserEvent::TDAILY_TIME_TICK, {.time = _dailySeconds});
}

}  // namespace game
