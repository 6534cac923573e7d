#include "model/TournamentSessionPlayer.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/utils/DisplayUtil.h"
#include "events/GameEvent.h"
#include "events/UserEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/vos/FriendVO.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

constexpr double mostLate = 0.1;  // seconds

}  // namespace

bool TournamentSessionPlayer::initializeWithData(const Value& record, std::shared_ptr<FriendVO> vo) {
  RecordedGame game(record);
  const Value& actions = record["data"];
  bool isList = actions.isList() || (actions.isMap() && actions.size() == 0);
  if (!isList || !Context::levelsModel().tlevels().contains(game.levelId)) return false;
  _game = std::move(game);
  _vo = std::move(vo);
  return true;
}

// The first action comes at once.
void TournamentSessionPlayer::beginPlaying() {
  if (!isReady() || _game.actions.empty()) return;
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

// All actions that are due. The next one follows from when this one was due, so that late frames don't add
// up. What is much too late, after an absence, isn't made up.
void TournamentSessionPlayer::makeActions() {
  double now = machine().clock.now();
  _due = std::max(_due, now - mostLate);
  while (_isPlaying && _done < _game.actions.size()) {
    Context::dispatcher()->send(GameEvent::BOT_MAKE_ACTION, {.action = _game.actions[_done++]});
    if (_done == _game.actions.size()) return finish();
    _due += _game.actions[_done]->time / 1000.0;
    if (_due <= now) continue;
    _timer = machine().clock.after(_due - now, {*this, [this] { makeActions(); }});
    return;
  }
}

void TournamentSessionPlayer::finish() {
  if (!_isPlaying) return;
  stopPlaying();
  Context::dispatcher()->send(GameEvent::BOT_FINISHES_PLAYING, {.finishedAllTasks = false});
}

// All that the opponent would have done while the program was in the background.
void TournamentSessionPlayer::onAppReactivation(const UserEvent& event) {
  if (event.time > SetupMap::TOURNAMENT_KICKOFF_TIME) return;
  for (int64_t passed = 0; _isPlaying && _done < _game.actions.size() && passed < event.time;) {
    auto action = _game.actions[_done++];
    passed += action->time;
    Context::dispatcher()->send(GameEvent::BOT_MAKE_FAST_ACTION, {.action = action});
  }
  if (_done == _game.actions.size()) finish();
}

int TournamentSessionPlayer::scores() const { return _done ? _game.actions[_done - 1]->scores : 0; }

bool TournamentSessionPlayer::hasMetAllTasks() const {
  auto isMet = [this](const GameModel::TaskPtr& task) {
    return std::any_of(_game.actions.begin(), _game.actions.begin() + ptrdiff_t(_done),
                       [&](const auto& action) { return action->taskCounter == 0 && action->isFor(*task); });
  };
  return std::ranges::all_of(Context::gameModel().tasks(), isMet);
}

}  // namespace game
