#include "view/duels/BotTasksBar.h"

#include <algorithm>

#include "controller/Context.h"
#include "model/GameModel.h"
#include "model/vos/PlayerActionVO.h"
#include "model/vos/SlotVO.h"
#include "view/level/TaskItemView.h"

using namespace platform;

namespace game {
namespace {

constexpr Point FROM_AVATAR{70, 50};

bool isFor(const PlayerActionVO& action, const TaskVO& task) {
  bool isColored = task.taskType == TaskVO::COLLECT_ITEMS_TASK;
  return action.type == task.taskType && (!isColored || action.color == task.target);
}

}  // namespace

void BotTasksBar::listen() {
  Context::dispatcher()->on<&BotTasksBar::onAction>(GameEvent::BOT_MAKE_ACTION, *this);
}

int BotTasksBar::missing(size_t place) const {
  return place < _missing.size() ? _missing[place] : TasksBar::missing(place);
}

void BotTasksBar::onAction(const GameEvent& event) {
  const PlayerActionVO& action = *event.action;
  if (std::exchange(_moves, action.moves) != action.moves) _flyingDelay = _prevTaskTarget = 0;
  const auto& tasks = Context::gameModel().tasks();
  auto task = std::ranges::find_if(tasks, [&](const auto& each) { return isFor(action, *each); });
  size_t place = size_t(task - tasks.begin());
  if (place >= _items.size()) return;
  while (_missing.size() < tasks.size()) _missing.push_back(tasks[_missing.size()]->amount);
  _missing[place] = action.taskCounter;
  _items[place]->showMissing(action.taskCounter, false);

  bool isColorless = action.color == 0 || action.color == SlotVO::COLOR_SILVER_COIN;
  if (isColorless && action.type == TaskVO::COLLECT_ALL_ITEMS_TASK) return;
  TaskUpdate update{.type = action.type, .target = action.color};
  const Node* avatar = parent() ? parent()->find("avatarBotT") : nullptr;
  Point from = avatar ? avatar->toStage(FROM_AVATAR) : Point();
  fly(update, *_items[place], from, {.rise = 0.1, .aside = 50}, {_flyingDelay, _prevTaskTarget});
}

}  // namespace game
