#include "model/TournamentSessionPlayer.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/GameEvent.h"
#include "events/UserEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/vos/FriendVO.h"
#include "model/vos/PlayerActionVO.h"
#include "platform/Machine.h"

using namespace platform;
using core::ObjectUtil;

namespace game {
namespace {

constexpr double mostLate = 0.1;         // seconds
constexpr double leastTimeOfMove = 500;  // milliseconds

// Anybody may have sent the game. Its points come from the level's goals alone, and take some time.
bool isPossible(const LevelVO& level, std::span<const Value> actions) {
  double most = 0, points = 0, time = 0;
  for (const auto& task : level.tasks) most += task->amount * GameModel::TSCORING[task->taskType].number(0);
  for (const Value& action : actions) {
    points = std::max(points, action["scores"].number(0));
    if (&action != &actions[0]) time += std::max(0.0, action["time"].number(0));
  }
  return points <= most && time * most >= points * level.moves * leastTimeOfMove;
}

}  // namespace

bool TournamentSessionPlayer::initializeWithData(const Value& record, std::shared_ptr<FriendVO> vo) {
  int level = ObjectUtil::toInt(record["levelId"]);
  const Value& actions = record["data"];
  bool isList = actions.isList() || (actions.isMap() && actions.size() == 0);
  const auto& levels = Context::levelsModel().tlevels();
  if (!isList || !levels.contains(level) || !isPossible(*levels.at(level), actions.items())) return false;
  _levelId = level;
  _recordId = ObjectUtil::toInt(record["recordId"]);
  _vo = std::move(vo);
  for (const Value& action : actions.items())
    if (action.isMap()) _actions.push_back(std::make_shared<PlayerActionVO>(action));
  return true;
}

// The first action comes at once.
void TournamentSessionPlayer::beginPlaying() {
  if (!isReady() || _actions.empty()) return;
  _isPlaying = true;
  _done = 0;
  if (SetupMap::PLATFORM == core::DisplayUtil::IOS_SYSTEM)  // its timers stand still in the background
    Context::dispatcher()->on<&TournamentSessionPlayer::onAppReactivation>(UserEvent::APP_REACTIVATE_TIME,
                                                                           *this);
  _due = machine().clock.now();
  makeActions();
}

void TournamentSessionPlayer::stopPlaying() {
  _isPlaying = false;
  machine().clock.cancel(_timer);
}

// All that are due. What a frame was late is made up, so that the times don't drift; an absence isn't.
void TournamentSessionPlayer::makeActions() {
  double now = machine().clock.now();
  _due = std::max(_due, now - mostLate);
  while (_isPlaying && _done < _actions.size()) {
    Context::dispatcher()->send(GameEvent::BOT_MAKE_ACTION, {.action = _actions[_done++]});
    if (_done == _actions.size()) return finish();
    _due += std::max(0, _actions[_done]->time) / 1000.0;
    if (_due <= now) continue;
    _timer = machine().clock.after(_due - now, {*this, [this] { makeActions(); }});
    return;
  }
}

void TournamentSessionPlayer::finish() {
  if (!_isPlaying) return;
  stopPlaying();
  Context::dispatcher()->send(GameEvent::BOT_FINISHES_PLAYING);
}

// Catches up.
void TournamentSessionPlayer::onAppReactivation(const UserEvent& event) {
  if (event.time > SetupMap::TOURNAMENT_KICKOFF_TIME) return;
  for (int64_t passed = 0; _isPlaying && _done < _actions.size() && passed < event.time;) {
    auto action = _actions[_done++];
    passed += std::max(0, action->time);
    Context::dispatcher()->send(GameEvent::BOT_MAKE_ACTION, {.action = action});
  }
  if (_done == _actions.size()) finish();
}

int TournamentSessionPlayer::scores() const { return _done ? _actions[_done - 1]->scores : 0; }

bool TournamentSessionPlayer::hasMetAllTasks() const {
  auto isMet = [this](const GameModel::TaskPtr& task) {
    return std::any_of(_actions.begin(), _actions.begin() + ptrdiff_t(_done), [&](const auto& action) {
      bool isColored = task->taskType == TaskVO::COLLECT_ITEMS_TASK;
      return action->taskCounter == 0 && action->type == task->taskType &&
             (!isColored || action->color == task->target);
    });
  };
  return std::ranges::all_of(Context::gameModel().tasks(), isMet);
}

}  // namespace game
