#include <algorithm>

#include "ads/AdManager.h"
#include "ads/AdvertStats.h"
#include "ads/event/AdEvent.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/SoundsManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "events/MapEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/EndGameLoopModel.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/KeptWin.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/PromotionModel.h"
#include "model/RigModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/PendingEvents.h"

using core::ScreenEvent;
using platform::Later;
using platform::machine;
using platform::Value;

namespace game {
namespace {

constexpr double botWonDelay = 2, wonDelay = 0.033;

bool lists(const Value& levels, int levelNo) {
  return std::ranges::any_of(levels.items(), [&](const Value& level) { return level.whole() == levelNo; });
}

void funnel(const std::string& step) { Context::callsMap().funnel(step); }

// A friend who got no further than this level: the player has left him behind.
void addPassedFriend(PendingEvents& pending, int levelNo) {
  auto friends = Context::friendsModel().getLevelFriends(levelNo);
  if (friends.empty()) return;
  const FriendVO& passed = *friends.front();
  pending.events.push_back(
      {OpenPanelEvent::PASSED_FRIEND_PANEL,
       {.initObj = with(PassedFriend{passed.username, passed.userId, levelNo,
                                     Context::userModel().photoPath(), passed.photoPath})}});
}

// Now and then friends may be given lives.
bool asksForLives() {
  const Value& rule = Context::config()["SEND_LIVES_LEVELS"];
  int afterGames = rule["showAfterGames"].whole();
  return Context::isFBConnected() && afterGames > 0 &&
         Context::gameModel().gameSessionsCounter % afterGames == 0 &&
         Context::friendsModel().areFriendsForLives() && Context::userModel().getMaxCompletedLevel() >= 3 &&
         core::MathUtil::flipCoin(rule["showChance"].number());
}

// What asks for a rating, a like, or friends.
void addPrompts(PendingEvents& pending, const LevelResult& result) {
  const Value& config = Context::config();
  UserModel& user = Context::userModel();
  int levelNo = result.levelNo;
  bool first = result.oldStars == 0, won = result.ending == GameModel::END_SUCCESS;
  if (first && levelNo > 1) {
    if (won && lists(config["RATE_PANEL_LEVELS"], levelNo) && !user.hasRated() &&
        Context::callsMap().canRate())
      pending.events.push_back(OpenPanelEvent::RATE_PANEL);
    else if (!Context::isMobile() && lists(config["LIKE_PANEL_LEVELS"], levelNo) && !CallsMap::hasLiked)
      pending.events.push_back(OpenPanelEvent::LIKE_PANEL);
  }
  bool amongFriends = Context::isFBConnected() && user.getMaxCompletedLevel() == levelNo;
  const auto& levels = Context::levelsModel().levels();
  bool goesOn = levels.upper_bound(levelNo) != levels.end();
  if (amongFriends && first && levelNo >= 3 && goesOn) addPassedFriend(pending, levelNo);
  if (amongFriends && lists(config["INVITE_FRIENDS_LEVELS"], levelNo) &&
      !Context::friendsModel().invitedFriends().empty())
    pending.events.push_back(OpenPanelEvent::INVITE_FRIENDS_PANEL);
  else if (asksForLives())
    pending.events.push_back(OpenPanelEvent::SEND_LIVES_PANEL);
}

void sendAdStats() {
  AdvertStats::addAward("returnToMap", Value::map({{"app_version", SetupMap::BUILD_VERSION}}));
  Context::callsMap().sendStatsEvents();
}

// What the world map does after a level, one after the other.
std::shared_ptr<PendingEvents> buildPendingEventsList(const LevelResult& result) {
  auto pending = std::make_shared<PendingEvents>();
  auto& events = pending->events;
  UserModel& user = Context::userModel();
  int levelNo = result.levelNo;
  bool first = result.oldStars == 0, won = result.ending == GameModel::END_SUCCESS;

  if (Context::adManager().isAdReadyForTrigger("returnToMap")) {
    pending->result.push_back(AdEvent::SHOW_AD_AFTER_LEVEL);
    sendAdStats();
  }
  if (result.step)
    pending->result.push_back({OpenPanelEvent::LEVEL_END_PANEL_EGL, {.initObj = with(result)}});
  else
    pending->result.push_back(
        {OpenPanelEvent::LEVEL_END_PANEL, {.initObj = with(result), .centerOnScreen = !Context::isMobile()}});
  if (Context::isOnline()) addPrompts(*pending, result);
  if (PromotionModel::shouldDisplay()) events.push_back(OpenPanelEvent::CROSS_PROMOTION_PANEL);
  if (first && won) pending->houses.push_back(levelNo);
  if (first && won && levelNo == user.getMaxCompletedLevel()) {
    int next = TutorialsModel::TUTORIALS_DEBUG ? levelNo : user.nextLevel();
    pending->lesson = {TutorialEvent::TRIGGER_TUTORIAL,
                       {.trigger = TutorialEvent::TUTORIAL_TRIGGER_RETURN_TO_MAP, .triggerValue = next}};
  }
  return pending;
}

// The same after a game against a recorded player: the next round, or how the tournament went.
std::shared_ptr<PendingEvents> buildTourneyPendingEventsList(LevelResult result) {
  auto pending = std::make_shared<PendingEvents>();
  const TournamentSystem& tourney = Context::tourneySystem();
  if (tourney.userNeverPlayed()) result.showLatestTTutor = true;
  if (SetupMap::ALLOW_TQA)
    pending->result.push_back({OpenAlertEvent::TOURNAMENT_INFO_ALERT, {.initObj = with(result)}});
  if (result.ending == GameModel::END_SUCCESS && !tourney.isFinal())
    pending->result.push_back(OpenPanelEvent::TOURNAMENT_START_PANEL);
  else
    pending->result.push_back({OpenPanelEvent::TOURNAMENT_END_LEVEL_PANEL, {.initObj = with(result)}});
  return pending;
}

// Called after the map's news are put together: they need the round that was played, and this ends it.
void bookDuelEnd(bool won) {
  TournamentSystem& tourney = Context::tourneySystem();
  tourney.gatheringAndSendStatsAboutTGame();
  if (!SetupMap::ALLOW_TQA) tourney.makeDecisionAboutRecordSaving(won);  // else TournamentInfoAlert does
  tourney.bookEnd(won);
}

ScreenEvent returnToMap(const LevelResult& result) {
  int levelNo = result.levelNo;
  if (result.step)  // its level was only borrowed
    Context::userModel().currentLevel = Context::levelsModel().maxBatchedLevel();
  if (levelNo <= LevelsModel::QLEVELS_BEGIN) {
    bool duel = Context::tourneySystem().playingNowTGame;
    auto pending = duel ? buildTourneyPendingEventsList(result) : buildPendingEventsList(result);
    return {.screenName = GameApp::MAP_SCREEN, .initObj = Value::map({{"pendingEvents", pending}})};
  }
  auto pending = std::make_shared<PendingEvents>();
  pending->result.push_back({MapEvent::TRY_RELEASE_Q_ANIMAL, {.initObj = with(result)}});
  return {.screenName = GameApp::QMAP_SCREEN,
          .initObj = Value::map(
              {{"quest", Context::userModel().getQuestByLevelNo(levelNo)}, {"pendingEvents", pending}})};
}

// Of an earlier run. Only the last round is told: the next one begins when the player wants it.
std::optional<Later> bookDuel(const KeptWin& win) {
  TournamentSystem& tourney = Context::tourneySystem();
  LevelResult result{.levelNo = win.level, .ending = std::string(GameModel::END_SUCCESS)};
  result.showLatestTTutor = tourney.userNeverPlayed();
  tourney.bookWin(win.duel);
  if (tourney.brackets()) return std::nullopt;
  auto pending = std::make_shared<PendingEvents>();
  pending->result.push_back({OpenPanelEvent::TOURNAMENT_END_LEVEL_PANEL, {.initObj = with(result)}});
  return Later(ScreenEvent::CHANGE_SCREEN,
               {.screenName = GameApp::MAP_SCREEN, .initObj = Value::map({{"pendingEvents", pending}})});
}

}  // namespace

void GameModel::endGame(std::string_view ending) {
  if (!_started) return;
  core::ServerQueue::Together all(Context::serverQueue());
  LevelResult result = bookResult(ending);
  pauseGame();
  _started = playing = false;
  Context::soundsManager().stopSound("gameMusic");
  machine().tweens.after(Context::tourneySystem().isBotWon() ? botWonDelay : 0,
                         {*this, [this, result] { endGameFinalizing(result); }});
}

// How a duel has ended is booked later, by `bookDuelEnd`. Whoever leaves after the last goal has won: the
// finale would only have added to that.
LevelResult GameModel::bookResult(std::string_view ending) {
  UserModel& user = Context::userModel();
  TournamentSystem& tourney = Context::tourneySystem();
  EndGameLoopModel& loop = Context::endGameLoopModel();
  bool leavesFinale = _isWon && ending != END_SUCCESS, won = leavesFinale || ending == END_SUCCESS;
  if (won) ending = END_SUCCESS;
  if (won && tourney.playingNowTGame) tourney.userWonGame();
  int levelNo = user.currentLevel, step = loop.isSetStarted ? loop.currentLevel() : 0;
  int stars = std::max(computeStars(ending), int(leavesFinale)), score = won ? _score : 0;
  int starsWon = step ? 0 : user.getStarsWon(levelNo, stars);
  LevelResult result{
      .levelNo = levelNo,
      .step = step,
      .xpPoints = score / 10,
      .score = score,
      .stars = stars,
      .oldStars = user.getLevelStars(levelNo),
      .prize = starsWon ? Context::config()["STARS_PRIZE"][starsWon - 1].whole() : 0,
      .ending = std::string(ending),
      .isHighScore = score > user.getBestScore(levelNo),
      .tasksDone = checkTaskDone(false),
      .scoreDone = reachesStar(1),
  };
  if (_started) sendEndStats(result);  // else an earlier run has won it
  if (tourney.playingNowTGame) return result;
  user.saveUserScore(score, stars, ending);
  result.bestScore = user.getBestScore(levelNo);
  if (won) Context::livesModel().addLife();
  if (step) loop.endGame(levelNo, ending);
  KeptWin::forget();
  return result;
}

// With the last goal, and anew with each wave of the finale.
void GameModel::keepWin() {
  if (!_started || !checkTaskDone(false)) return;
  _isWon = true;
  const TournamentSystem& tourney = Context::tourneySystem();
  KeptWin win{Context::userModel().currentLevel, _score, Context::endGameLoopModel().isSetStarted};
  if (tourney.playingNowTGame && tourney.brackets()) win.duel = tourney.brackets()->toObject();
  if (!tourney.playingNowTGame || tourney.brackets()) win.save();
}

// The last run didn't live to see the level's end.
void GameModel::bookKeptWin() {
  untold.reset();  // it belongs to the guest who signs in now
  auto win = KeptWin::saved();
  auto level = win ? Context::levelsModel().getLevel(win->level) : nullptr;
  if (!level || _started) return;
  core::ServerQueue::Together all(Context::serverQueue());
  if (win->duel.isMap()) {
    untold = bookDuel(*win);
    return;
  }
  Context::userModel().currentLevel = win->level;
  Context::endGameLoopModel().isSetStarted = win->isOfSet;
  _score = win->score;
  _mode = level->mode;
  _bossesLeft = 0;
  createTasks(*level);
  for (const TaskPtr& task : _tasks) task->achieved = task->amount;
  _isWon = true;
  untold = Later(ScreenEvent::CHANGE_SCREEN, returnToMap(bookResult(END_EXIT)));
}

int GameModel::computeStars(std::string_view ending) const {
  if (ending != END_SUCCESS) return 0;
  if (SetupMap::AUTO_WIN_EVERY_LEVEL) return 3;
  int stars = 3;
  while (stars > 0 && !reachesStar(stars)) --stars;
  return stars;
}

void GameModel::sendEndStats(const LevelResult& result) {
  CallsMap& calls = Context::callsMap();
  auto level = Context::levelsModel().getLevel(result.levelNo);
  auto send = [&](std::string_view type, std::initializer_list<Value::Entry> entries) {
    Value data =
        Value::map({{"level_id", result.levelNo}, {"quest_id", Context::userModel().currentQuestNum()}});
    for (const auto& [key, value] : entries) data.set(key, value);
    calls.addStatsEvent(type, data);
  };
  bool easy = RigModel::isEasy(), rigged = level && level->rigged;
  if (result.ending == END_SUCCESS) {
    send("stars_num", {{"stars_ach", CallsMap::starsAchieved(result.stars)}});
    send("score", {{"score", result.score}});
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
}

bool GameModel::checkFuuu() const {
  if (_mode == BOSS_MODE) return _bossesLeft == 1 && badlyHurtBosses != 0;
  return std::ranges::count_if(_tasks, [](const TaskPtr& task) {
           return !task->done() && task->achieved >= task->amount / 2.0;
         }) == 1;
}

void GameModel::endGameFinalizing(const LevelResult& result) {
  int levelNo = result.levelNo;
  std::string ending = result.ending, number = std::to_string(levelNo);
  ScreenEvent toMap = returnToMap(result);
  if (Context::tourneySystem().playingNowTGame) bookDuelEnd(ending == END_SUCCESS);
  auto finish = [toMap, end = GameEvent{.endType = ending, .score = _score, .stars = result.stars}] {
    Context::dispatcher()->send(GameEvent::END_GAME, end);
    if (Context::tourneySystem().playingNowTGame)
      Context::dispatcher()->send(GameEvent::END_TOURNAMENT_GAME_SESSION, {.endType = end.endType});
    Context::dispatcher()->send(ScreenEvent::CHANGE_SCREEN, toMap);
  };
  if (Context::dispatcher()->hears(GameEvent::SHOW_LEVEL_END))
    Context::dispatcher()->send(GameEvent::SHOW_LEVEL_END, {.endType = ending, .done = {*this, finish}});
  else
    finish();
  if (ending == END_SUCCESS && levelNo <= 30) funnel("level" + number + "Won");
  if (ending == END_SUCCESS && levelNo <= 2) tellTracker("levelWon" + number);
  if (ending == END_EXIT && levelNo <= 2) funnel("exitLevel" + number);
  if (auto level = Context::levelsModel().getLevel(levelNo)) level->is_fuuu = 0, level->rigged = false;
}

void GameModel::performGameEnding() {
  if (!_started || !playing || _movesLeft > 0) return;
  TournamentSystem& tourney = Context::tourneySystem();
  if (checkTaskDone(false))
    machine().tweens.after(wonDelay, {*this, [this] { endGame(END_SUCCESS); }});
  else if (tourney.playingNowTGame && tourney.playerTimer().active())
    tourney.winOrSecondChanceOnOutOfMoves();
  else
    Context::dispatcher()->send(OpenAlertEvent::OUT_OF_MOVES_ALERT, {.offset = platform::Point{0, -30}});
}

void GameModel::debugWin() {
  SetupMap::AUTO_WIN_EVERY_LEVEL = true;
  endGame(END_SUCCESS);
  SetupMap::AUTO_WIN_EVERY_LEVEL = false;
}

}  // namespace game
