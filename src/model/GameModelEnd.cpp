#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/SoundsManager.h"
#include "core/managers/StorageManager.h"
#include "core/service/ServerQueue.h"
#include "events/GameEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "model/EndGameLoopModel.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/RigModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/Machine.h"

using core::ScreenEvent;
using platform::Later;
using platform::machine;
using platform::Value;

// How a level ends. Its result is one record: `makeResult` makes it, `book` gives the player what it is
// worth, the map tells it (GameModelNews.cpp). A level is won with its last goal. So its result is kept from
// then on, and where the program doesn't live to see the finale's end, the next start books it.
namespace game {
namespace {

constexpr double botWonDelay = 2, wonDelay = 0.033;
constexpr std::string_view KEPT = "wonLevel";  // in the player's store

void funnel(const std::string& step) { Context::callsMap().funnel(step); }

}  // namespace

void GameModel::keepWin() {
  if (!_started || !isWon()) return;
  core::StorageManager& storage = Context::storageManager();
  storage.userData().set(KEPT, platform::Fields::write(makeResult(END_EXIT)));  // as if he left now
  if (Context::tourneySystem().playingNowTGame) Context::tourneySystem().keepBrackets();
  storage.flushData();
}

bool GameModel::keepsStep() { return Context::storageManager().userData()[KEPT]["step"].whole() > 0; }

void GameModel::bookKeptWin() {
  untoldWin.reset();  // a guest's win isn't told to the account that he signs in to
  Value kept = Context::storageManager().userData()[KEPT];
  auto result = core::argsOf<LevelResult>(kept);
  if (_started || !Context::levelsModel().getLevel(result.levelNo)) return;
  result.stars = std::clamp(result.stars, 0, 3);  // what is stored may be damaged
  core::ServerQueue::Together all(Context::serverQueue());
  TournamentSystem& tourney = Context::tourneySystem();
  if (result.round) tourney.openBrackets();
  Context::userModel().currentLevel = result.levelNo;
  Context::endGameLoopModel().isSetStarted = result.step > 0;
  if (!result.round) sendEndStats(result);
  book(result);
  bool nextRoundWaits = result.round && tourney.brackets();  // and the map offers it by itself
  if (!nextRoundWaits) untoldWin = Later(ScreenEvent::CHANGE_SCREEN, returnToMap(result));
}

// The board stands, and no moves are left.
void GameModel::performGameEnding() {
  if (!_started || !playing || _movesLeft > 0) return;
  TournamentSystem& tourney = Context::tourneySystem();
  if (isWon())
    machine().tweens.after(wonDelay, {*this, [this] { endGame(END_SUCCESS); }});
  else if (tourney.playingNowTGame && tourney.playerTimer().active())
    tourney.winOrSecondChanceOnOutOfMoves();
  else
    Context::dispatcher()->send(OpenAlertEvent::OUT_OF_MOVES_ALERT, {.offset = platform::Point{0, -30}});
}

void GameModel::endGame(std::string_view ending) {
  if (!_started) return;
  core::ServerQueue::Together all(Context::serverQueue());
  LevelResult result = makeResult(ending);
  sendEndStats(result);
  book(result);
  pauseGame();
  _started = playing = false;
  Context::soundsManager().stopSound("gameMusic");
  machine().tweens.after(Context::tourneySystem().isBotWon() ? botWonDelay : 0,
                         {*this, [this, result] { endGameFinalizing(result); }});
}

// A player who leaves during the finale has won, and has at least one star: it would only have added points.
LevelResult GameModel::makeResult(std::string_view ending) const {
  const UserModel& user = Context::userModel();
  const TournamentSystem& tourney = Context::tourneySystem();
  const EndGameLoopModel& loop = Context::endGameLoopModel();
  bool leavesFinale = isWon() && ending != END_SUCCESS, won = leavesFinale || ending == END_SUCCESS;
  int levelNo = user.currentLevel, score = won ? _score : 0, best = user.getBestScore(levelNo);
  int stars = won ? std::max(computeStars(), int(leavesFinale)) : 0;
  int step = loop.isSetStarted ? loop.currentLevel() : 0;
  int starsWon = step ? 0 : user.getStarsWon(levelNo, stars);
  std::vector<int> goals;
  if (_mode == BOSS_MODE) goals.push_back(Context::levelsModel().getBossesNo(levelNo) - _bossesLeft);
  for (const TaskPtr& task : _tasks) goals.push_back(task->achieved);
  return {
      .levelNo = levelNo,
      .step = step,
      .round = tourney.playingNowTGame ? tourney.currRound() : 0,
      .xpPoints = score / 10,
      .score = score,
      .bestScore = std::max(score, best),
      .stars = stars,
      .oldStars = user.getLevelStars(levelNo),
      .prize = starsWon ? Context::config()["STARS_PRIZE"][starsWon - 1].whole() : 0,
      .goals = goals,
      .ending = std::string(won ? END_SUCCESS : ending),
      .isHighScore = score > best,
      .tasksDone = isWon(),
      .scoreDone = reachesStar(1),
      .showLatestTTutor = tourney.playingNowTGame && tourney.userNeverPlayed(),
  };
}

int GameModel::computeStars() const {
  if (SetupMap::AUTO_WIN_EVERY_LEVEL) return 3;
  int stars = 3;
  while (stars > 0 && !reachesStar(stars)) --stars;
  return stars;
}

// What the player gains or loses by a level. The kept win goes in the same write.
void GameModel::book(const LevelResult& result) {
  UserModel& user = Context::userModel();
  bool won = result.ending == END_SUCCESS;
  Context::storageManager().userData().erase(KEPT);
  if (result.round) return Context::tourneySystem().endRound(won);
  user.saveUserScore(result.score, result.stars, result.ending);
  if (won) Context::livesModel().addLife();
  if (!result.step) return;
  Context::endGameLoopModel().endGame(result.levelNo, result.ending);
  user.currentLevel = Context::levelsModel().maxBatchedLevel();  // the step's level was only borrowed
}

void GameModel::endGameFinalizing(const LevelResult& result) {
  std::string ending = result.ending;
  auto finish = [toMap = returnToMap(result),
                 end = GameEvent{.endType = ending, .score = _score, .stars = result.stars}] {
    Context::dispatcher()->send(GameEvent::END_GAME, end);
    if (Context::tourneySystem().playingNowTGame)
      Context::dispatcher()->send(GameEvent::END_TOURNAMENT_GAME_SESSION, {.endType = end.endType});
    Context::dispatcher()->send(ScreenEvent::CHANGE_SCREEN, toMap);
  };
  if (Context::dispatcher()->hears(GameEvent::SHOW_LEVEL_END))
    Context::dispatcher()->send(GameEvent::SHOW_LEVEL_END, {.endType = ending, .done = {*this, finish}});
  else
    finish();
  if (auto level = Context::levelsModel().getLevel(result.levelNo)) level->is_fuuu = 0, level->rigged = false;
}

void GameModel::sendEndStats(const LevelResult& result) {
  CallsMap& calls = Context::callsMap();
  auto level = Context::levelsModel().getLevel(result.levelNo);
  auto quest = Context::userModel().getQuestByLevelNo(result.levelNo);
  auto send = [&](std::string_view type, std::initializer_list<Value::Entry> entries) {
    Value data = Value::map({{"level_id", result.levelNo}, {"quest_id", quest ? quest->number : 0}});
    for (const auto& [key, value] : entries) data.set(key, value);
    calls.addStatsEvent(type, data);
  };
  bool won = result.ending == END_SUCCESS, easy = RigModel::isEasy(), rigged = level && level->rigged;
  if (won) {
    send("stars_num", {{"stars_ach", CallsMap::starsAchieved(result.stars)}});
    send("score", {{"score", result.score}});
    if (_started)  // else this start knows nothing of the attempt
      send("bubble_delta", {{"num_bubbles", CallsMap::movesLeftAtEnding},
                            {"is_buyer", CallsMap::isBuyer},
                            {"attempt_number", currAttemptsNum},
                            {"movesAdded", _additionalMoves},
                            {"r", rigged},
                            {"em", easy}});
  } else {
    send("level_fail", {{"fail_id", result.ending},
                        {"attempt_number", currAttemptsNum},
                        {"movesAdded", _additionalMoves},
                        {"r", rigged},
                        {"em", easy}});
    if (checkFuuu()) send("fuuu_factor", {{"mode", _mode}});
  }
  calls.sendStatsEvents();
  std::string number = std::to_string(result.levelNo);
  if (won && result.levelNo <= 30) funnel("level" + number + "Won");
  if (won && result.levelNo <= 2) tellTracker("levelWon" + number);
  if (result.ending == END_EXIT && result.levelNo <= 2) funnel("exitLevel" + number);
  if (!result.round) return;
  TournamentSystem& tourney = Context::tourneySystem();
  tourney.gatheringAndSendStatsAboutTGame(won);
  if (!SetupMap::ALLOW_TQA) tourney.makeDecisionAboutRecordSaving(won);  // else TournamentInfoAlert does
}

bool GameModel::checkFuuu() const {
  if (_mode == BOSS_MODE) return _bossesLeft == 1 && badlyHurtBosses != 0;
  return std::ranges::count_if(_tasks, [](const TaskPtr& task) {
           return !task->done() && task->achieved >= task->amount / 2.0;
         }) == 1;
}

void GameModel::debugWin() {
  SetupMap::AUTO_WIN_EVERY_LEVEL = true;
  endGame(END_SUCCESS);
  SetupMap::AUTO_WIN_EVERY_LEVEL = false;
}

}  // namespace game
