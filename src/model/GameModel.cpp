#include "model/GameModel.h"

#include <algorithm>
#include <climits>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/utils/ObjectUtil.h"
#include "events/GameEvent.h"
#include "events/HelperEvent.h"
#include "events/UserEvent.h"
#include "model/EndGameLoopModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/RigModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "model/vos/TaskKind.h"
#include "platform/Machine.h"
#include "platform/extensions/Extensions.h"
#include "util/Split.h"

using core::ObjectUtil;
using platform::machine;
using platform::Value;

namespace game {
namespace {

constexpr double statsDelay = 0.05;

// What may bring points. Reasons that take a goal further are listed with the goals (TaskKind).
constexpr const ScoreEvent::Type* reasons[] = {&ScoreEvent::SCORE_MATCH_3,
                                               &ScoreEvent::SCORE_MATCH_4,
                                               &ScoreEvent::SCORE_MATCH_TL,
                                               &ScoreEvent::SCORE_MATCH_5,
                                               &ScoreEvent::SCORE_STRIPED_BOMB,
                                               &ScoreEvent::SCORE_WRAPPED_BOMB,
                                               &ScoreEvent::SCORE_COLOR_BOMB,
                                               &ScoreEvent::SCORE_DOUBLE_STRIPED,
                                               &ScoreEvent::SCORE_DOUBLE_WRAPPED,
                                               &ScoreEvent::SCORE_WRAPPED_STRIPED,
                                               &ScoreEvent::SCORE_DOUBLE_COLOR,
                                               &ScoreEvent::SCORE_COLOR_STRIPED,
                                               &ScoreEvent::SCORE_COLOR_WRAPPED,
                                               &ScoreEvent::SCORE_UNLOCK_GEM,
                                               &ScoreEvent::SCORE_REMOVE_ICE,
                                               &ScoreEvent::SCORE_BREAK_STONE,
                                               &ScoreEvent::SCORE_BREAK_MUSHROOM,
                                               &ScoreEvent::SCORE_BREAK_CAGE,
                                               &ScoreEvent::SCORE_REMOVE_MOVES_BOMB,
                                               &ScoreEvent::SCORE_BREAK_MAGIC_BALL,
                                               &ScoreEvent::SCORE_KILL_BOSS,
                                               &ScoreEvent::SCORE_STUN_PIG,
                                               &ScoreEvent::SCORE_GAMEEND_BONUS,
                                               &ScoreEvent::SCORE_KILL_MINION,
                                               &ScoreEvent::SCORE_KILL_MINION_GENERATOR,
                                               &ScoreEvent::SCORE_KILL_VDOLL};

}  // namespace

void GameModel::made() {
  Owner::made();
  for (const ScoreEvent::Type* reason : reasons)
    Context::dispatcher()->on<&GameModel::onScoreUpdate>(*reason, *this);
  for (const TaskKind& kind : TaskKind::all())
    Context::dispatcher()->on<&GameModel::onScoreUpdate>(ScoreEvent::Type{kind.reason}, *this);
  Context::dispatcher()->on<&GameModel::onTScoreUpdate>(ScoreEvent::TSCORE_UPDATE, *this);
  Context::dispatcher()->on<&GameModel::onHelper>(HelperEvent::ACTIVATE_HELPER, *this);
  Context::dispatcher()->on<&GameModel::bookKeptWin>(UserEvent::USER_LOADED, *this);
}

void GameModel::startGame(int levelNo, const std::vector<std::string>& boosters) {
  auto level = Context::levelsModel().getLevel(levelNo);
  if (_started || !level) return;
  Context::userModel().currentLevel = levelNo;
  if (!Context::tourneySystem().playingNowTGame) Context::livesModel().removeLife();
  noteFirstAttempt(levelNo);
  if (!Context::endGameLoopModel().isSetStarted) CallsMap::generateLevelplayHash();
  CallsMap::isBuyer = false;
  CallsMap::movesLeftAtEnding = 0;
  Context::helpersModel().restoreAllCosts();

  _mode = level->mode;
  _score = gemsDestroyedThisMove = 0;
  gemsDestroyedMessages.assign(6, -1);
  cyclesCnt = 1;
  activeHelper.clear(), boostedGems.clear(), helpersUsed.clear();
  ++gameSessionsCounter;
  level->is_fuuu = 0;
  level->rigged = false;
  _additionalMoves = getMovesForLoser(*level);
  _movesLeft = std::max(level->moves + _additionalMoves, 0);
  extraMoves = extraMovesHelper = 0;
  createTasks(*level);
  _bossesLeft = _mode == BOSS_MODE ? level->initialBosses : 0;
  badlyHurtBosses = 0;
  _canUseWand = true;
  _canUseDetonateAnimals = false;
  _started = true;

  Context::dispatcher()->send(GameEvent::START_GAME, {.level = levelNo, .boosters = boosters});
  machine().tweens.after(statsDelay, {*this, [this, level] { sendAttemptStats(*level); }});
  if (levelNo == 1) Context::callsMap().funnel("levelStarted1");
  if (levelNo > 1 && levelNo <= 30) Context::callsMap().funnel("startLevel" + std::to_string(levelNo));
}

void GameModel::noteFirstAttempt(int levelNo) {
  const auto& user = Context::userModel().user();
  if (!user) return;
  int64_t& first = user->levelFirstAttempts[levelNo - 1];
  if (first == 0) first = user->currentTime;
}

// A player who has lost this level several times, and never won it, gets more moves. The level's two lists
// are texts such as "3,6,10": the numbers of lost games, and the moves that each brings.
int GameModel::getMovesForLoser(const LevelVO& level) const {
  const auto& user = Context::userModel().user();
  int index = level.number - 1;
  if (!user || !user->highScores.contains(index) || user->highScores.at(index) != 0) return 0;
  if (level.addMoves.empty() || level.failedAttempts.empty()) return 0;
  auto moves = split(level.addMoves, ','), failures = split(level.failedAttempts, ',');
  for (size_t i = failures.size(); i-- > 0;)
    if (ObjectUtil::toInt(failures[i], INT_MAX) <= UserVO::at(user->levelFails, index))
      return std::clamp(ObjectUtil::toInt(moves[std::min(i, moves.size() - 1)]), 0, LevelVO::MOST_MOVES);
  return 0;
}

void GameModel::createTasks(const LevelVO& level) {
  _tasks.clear(), colorsOfTasks.clear(), coloredTasks.clear(), otherTasks.clear();
  if (_mode != TASKS_MODE) return;
  for (const TaskPtr& definition : level.tasks) {
    auto task = std::make_shared<TaskVO>(definition->toObject());
    task->achieved = 0;
    _tasks.push_back(task);
    if (task->taskType == TaskVO::COLLECT_ITEMS_TASK) {
      colorsOfTasks.push_back(task->target);
      coloredTasks[task->taskType + std::to_string(task->target)] = task;
    } else if (task->taskType == TaskVO::COLLECT_ALL_ITEMS_TASK) {
      colorsOfTasks.insert(colorsOfTasks.end(), level.colors.begin(), level.colors.end());
      coloredTasks[task->taskType] = task;
    } else {
      otherTasks[task->taskType] = task;
    }
  }
}

void GameModel::sendAttemptStats(const LevelVO& level) {
  CallsMap& calls = Context::callsMap();
  calls.addStatsEvent("attempts", Value::map({{"level_id", level.number},
                                              {"attempt_number", currAttemptsNum},
                                              {"quest_id", Context::userModel().currentQuestNum()},
                                              {"movesAdded", _additionalMoves},
                                              {"r", level.rigged},
                                              {"em", RigModel::isEasy()}}));
  calls.sendStatsEvents();
  static constexpr int milestones[] = {1, 2, 10, 20, 50};
  if (std::ranges::find(milestones, level.number) != std::end(milestones))
    tellTracker("startLevel" + std::to_string(level.number));
  tellTracker("attemptLevel");
}

void GameModel::tellTracker(const std::string& event) {
  if (machine().extensions) machine().extensions->tracker->track(event, "");
}

void GameModel::pauseGame(bool lockBoard) {
  if (_started)
    Context::dispatcher()->send(GameEvent::PAUSE_GAME,
                                {.level = Context::userModel().currentLevel, .lockBoard = lockBoard});
}

void GameModel::resumeGame() {
  if (_started)
    Context::dispatcher()->send(GameEvent::RESUME_GAME, {.level = Context::userModel().currentLevel});
}

bool GameModel::isAllLevelsPassed() const {
  return Context::userModel().getMaxCompletedLevel() >= Context::levelsModel().maxBatchedLevel();
}

}  // namespace game
