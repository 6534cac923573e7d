#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/GameEvent.h"
#include "events/HelperEvent.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "model/vos/PlayerActionVO.h"
#include "model/vos/SlotVO.h"
#include "model/vos/TaskKind.h"
#include "platform/Machine.h"

using core::ObjectUtil;
using platform::machine;
using platform::Value;

// What the play changes: points, goals and moves.
namespace game {
namespace {

constexpr double matchSoundDelay = 0.2;
constexpr double colorFlightTime = 1, flightTime = 1.2;  // seconds, where no goals bar shows the flight

bool isMatch(std::string_view reason) {
  return reason == ScoreEvent::SCORE_MATCH_3.name || reason == ScoreEvent::SCORE_MATCH_4.name ||
         reason == ScoreEvent::SCORE_MATCH_5.name || reason == ScoreEvent::SCORE_MATCH_TL.name;
}

bool isOfColors(const TaskVO& task) {
  return task.taskType == TaskVO::COLLECT_ITEMS_TASK || task.taskType == TaskVO::COLLECT_ALL_ITEMS_TASK;
}

// How far the event takes the goal.
int unitsFor(const TaskVO& task, const ScoreEvent& event, std::string_view reason) {
  if (!TaskKind::of(task.taskType).takes(event, reason)) return 0;
  if (!isOfColors(task)) return 1;
  bool fits = task.taskType == TaskVO::COLLECT_ITEMS_TASK ? event.color == task.target
                                                          : event.color != SlotVO::COLOR_SILVER_COIN;
  int units = event.countMult == 0 ? 1 : std::max(event.countMult, 0);
  return fits && event.color ? units : 0;
}

// A full goal for obstacles still draws items to the end of the move in which it overflowed.
bool takesMore(const TaskVO& task) {
  if (!task.done()) return true;
  bool closesAtOnce = isOfColors(task) || task.taskType == TaskVO::COLLECT_TORTOISE_TASK;
  return !closesAtOnce && task.flyingItemsStatus < TaskVO::closed;
}

bool isOpen(const std::map<std::string, GameModel::TaskPtr>& tasks, const std::string& key) {
  auto found = tasks.find(key);
  return found != tasks.end() && !found->second->done();
}

void record(PlayerActionVO action) {
  Context::dispatcher()->send(GameEvent::RECORD_PLAYER_ACTION,
                              {.action = std::make_shared<PlayerActionVO>(std::move(action))});
}

}  // namespace

void GameModel::onScoreUpdate(const ScoreEvent& event, const platform::Signal& signal) {
  if (!_started || !playing) return;
  addScore(event, signal.type);
  if (_mode == TASKS_MODE) onTasksUpdate(event, signal.type);
  if (_mode == BOSS_MODE && signal.type == ScoreEvent::SCORE_KILL_BOSS.name && _bossesLeft > 0) {
    --_bossesLeft;
    keepWin();
  }
  Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);
}

void GameModel::onTScoreUpdate(const ScoreEvent& event) {
  _score += event.score;
  PlayerActionVO action;
  action.scores = _score;
  record(std::move(action));
}

void GameModel::addScore(const ScoreEvent& event, std::string_view reason) {
  bool isPiece = event.color < SlotVO::COLOR_BLUEBERRY;  // berries and coins have no sound
  if (cyclesCnt == 1 && isMatch(reason) && isPiece)
    machine().tweens.after(matchSoundDelay, {*this, [sound = "gem" + std::to_string(event.color)] {
                                               Context::soundsManager().playSound(sound);
                                             }});
  bool killedBoss = reason == ScoreEvent::SCORE_KILL_BOSS.name;
  double value = SCORING[reason].number(0);
  if (value == 0 || Context::tourneySystem().playingNowTGame) return;
  if (!killedBoss && reason != ScoreEvent::SCORE_GAMEEND_BONUS.name) value *= multiplier();
  int points = platform::toInt32(value);
  _score = platform::toInt32(double(_score) + points);
  Context::dispatcher()->send(ScoreEvent::SCORE_UPDATE, {.pos = event.pos,
                                                         .score = points,
                                                         .color = event.color,
                                                         .collectable = event.collectable,
                                                         .boss = killedBoss,
                                                         .taskType = std::string(reason)});
}

// Grows with each match that follows from the one before.
double GameModel::multiplier() const {
  const Value& list = SCORING["multipliers"];
  if (list.size() == 0) return 1;
  const Value& held = list[cyclesCnt];
  return (held ? held : list[int(list.size()) - 1]).number(1);
}

// An item counts for one goal: the last one that takes it.
void GameModel::onTasksUpdate(const ScoreEvent& event, std::string_view reason) {
  TaskUpdate update;
  for (const TaskPtr& task : _tasks) {
    int units = takesMore(*task) ? unitsFor(*task, event, reason) : 0;
    if (units == 0) continue;
    if (units > task->amount - task->achieved && task->flyingItemsStatus == TaskVO::open)
      task->flyingItemsStatus = TaskVO::overflown;
    update = {task->taskType, event.pos.value_or(platform::Point()), event.color, units, task};
  }
  if (!update.vo) return;
  if (!Context::dispatcher()->hears(ScoreEvent::TASKS_UPDATE)) return collectUnseen(update);
  Context::dispatcher()->send(ScoreEvent::TASKS_UPDATE, {.taskUpdate = update});
}

// Where there is no goals bar, the item arrives after the same time.
void GameModel::collectUnseen(const TaskUpdate& update) {
  itemTaken(update);
  machine().tweens.after(isOfColors(*update.vo) ? colorFlightTime : flightTime,
                         {*this, [this, update] { itemLanded(update); }});
}

void GameModel::itemTaken(const TaskUpdate& update) {
  ++update.vo->flyingLocks;
  if (Context::tourneySystem().playingNowTGame)
    Context::dispatcher()->send(ScoreEvent::TSCORE_UPDATE_SHOW,
                                {.pos = update.pos,
                                 .score = TSCORING[update.type].whole(),
                                 .animateHigher = update.type == TaskVO::COLLECT_LADYBUGS_TASK});
}

void GameModel::itemLanded(const TaskUpdate& update) {
  if (!core::ArrayUtil::arrayContainsValue(_tasks, update.vo)) return;  // of a level that is over
  TaskVO& task = *update.vo;
  bool wasDone = task.done();
  task.achieved = std::min(task.achieved + update.add2task, task.amount);
  task.flyingLocks = std::max(task.flyingLocks - 1, 0);
  if (!wasDone) keepWin();
  PlayerActionVO action;
  action.type = update.type;
  action.color = update.target;
  action.taskCounter = task.amount - task.achieved;
  record(std::move(action));
  const TournamentSystem& tournament = Context::tourneySystem();
  if (!tournament.playingNowTGame) return;
  if (tournament.userNeverPlayed() && !tournament.firstGameEnd) Context::callsMap().funnelT("collect_1");
  if (!wasDone)
    Context::dispatcher()->send(ScoreEvent::TSCORE_UPDATE, {.score = TSCORING[update.type].whole()});
}

bool GameModel::checkTaskDone(bool includeScoreTask) const {
  bool autoWin = SetupMap::AUTO_WIN_EVERY_LEVEL;
  if (autoWin && _score != 0) return true;
  bool done = _mode == TASKS_MODE
                  ? std::ranges::all_of(_tasks, [](const TaskPtr& task) { return task->done(); })
                  : _mode == BOSS_MODE && _bossesLeft == 0;
  return done && (!includeScoreTask || autoWin || reachesStar(1));
}

bool GameModel::reachesStar(int star) const {
  return _score >= Context::levelsModel().getLevelThreshold(star, Context::userModel().currentLevel);
}

bool GameModel::taskStillActual(int color) const {
  std::string key = std::string(TaskVO::COLLECT_ITEMS_TASK) + std::to_string(color);
  return isOpen(coloredTasks, coloredTasks.contains(key) ? key : std::string(TaskVO::COLLECT_ALL_ITEMS_TASK));
}

bool GameModel::otherTaskStillActual(std::string_view taskType) const {
  return isOpen(otherTasks, std::string(taskType));
}

bool GameModel::hasLockedTasks() const {
  return std::ranges::any_of(_tasks, [](const TaskPtr& task) { return task->flyingLocks > 0; });
}

void GameModel::updateTasksFlyingStatus() {
  for (const TaskPtr& task : _tasks)
    if (task->flyingItemsStatus == TaskVO::overflown) task->flyingItemsStatus = TaskVO::closed;
}

std::vector<GameModel::TaskPtr> GameModel::getActiveTask() const {
  std::vector<TaskPtr> open = _tasks;
  std::erase_if(open, [](const TaskPtr& task) { return task->done(); });
  return open;
}

GameModel::TaskPtr GameModel::getTask(int index) const {
  return size_t(index) < _tasks.size() ? _tasks[size_t(index)] : nullptr;
}

void GameModel::removeActualBoss(const Gem& gem) {
  std::erase_if(bossesOnLevel, [&](const auto& boss) { return boss.get() == &gem; });
}

void GameModel::movesLeft(int moves) {
  int before = _movesLeft;
  _movesLeft = std::max(moves, 0);
  Context::dispatcher()->send(GameEvent::MOVES_LEFT_CHANGE, {.movesLeftIncrease = before < _movesLeft});
  PlayerActionVO action;
  action.moves = _movesLeft;
  record(std::move(action));
}

// Moves that were bought, or won by an advert.
void GameModel::onHelper(const HelperEvent& event) {
  helpersUsed.push_back(event.helper);
  bool inPlay = event.helper == HelpersModel::EXTRA_MOVES;
  if (!inPlay && event.helper != HelpersModel::MOVES_BONUS) return;
  auto helper = Context::helpersModel().getHelper(event.helper);
  int moves = helper ? ObjectUtil::toInt(helper->params["extraMoves"]) : 0;
  movesLeft(_movesLeft + moves);
  extraMoves += moves;
  if (!inPlay) return;
  extraMovesHelper += moves;
  Context::dispatcher()->send(GameEvent::PLAYER_USED_BOOSTER);
  PlayerActionVO action;
  action.action = event.helper;
  record(std::move(action));
}

void GameModel::canUseWand(bool can) {
  if (_canUseWand == can) return;
  _canUseWand = can;
  Context::dispatcher()->send(GameEvent::WAND_AVAILABILITY_CHANGE);
}

void GameModel::canUseDetonateAnimals(bool can) {
  if (_canUseDetonateAnimals == can) return;
  _canUseDetonateAnimals = can;
  Context::dispatcher()->send(GameEvent::DA_AVAILABILITY_CHANGE);
}

}  // namespace game
