#include "view/level/GoalItem.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "model/GameModel.h"
#include "model/vos/TaskKind.h"

using namespace platform;
using core::LayoutManager;

namespace game {

std::string GoalItem::textureOf(const TaskVO& task, const LevelVO& level) {
  if (task.taskType == TaskVO::COLLECT_ITEMS_TASK) {
    size_t place = size_t(task.target - 1);
    return "gems/gem" + std::to_string(place < level.colors.size() ? level.colors[place] : task.target);
  }
  return "tasks/" + std::string(TaskKind::of(task.taskType).icon);
}

std::vector<GoalItem::Goal> GoalItem::goalsOf(const LevelVO& level) {
  std::vector<Goal> goals;
  if (level.mode == GameModel::BOSS_MODE) goals.push_back({"tasks/boss", level.initialBosses});
  if (level.mode == GameModel::TASKS_MODE)
    for (const auto& task : level.tasks) goals.push_back({textureOf(*task, level), task->amount});
  return goals;
}

std::shared_ptr<Container> GoalItem::createRow(const LevelVO& level, const std::array<Spread, 4>& spreads) {
  auto row = make<Container>();
  std::vector<Goal> goals = goalsOf(level);
  if (goals.empty()) return row;
  Spread spread = spreads[std::min(goals.size(), spreads.size()) - 1];
  if (goals.size() > spreads.size()) {  // evenly
    double width = spreads[1].step * 3;
    spread.start = spread.step = width / double(goals.size() + 1);
  }
  for (size_t i = 0; i < goals.size(); ++i) {
    auto item = row->add(make<GoalItem>(goals[i]));
    item->x = int(spread.start) + double(i) * int(spread.step) - item->width() / 2;
  }
  if (goals.size() == 3) row->child(2)->x -= 5;
  return row;
}

void GoalItem::made() {
  Container::made();
  auto icon = add(make<Image>(Context::assetsManager().getTexture(_goal.texture)));
  core::AlignUtil::fit(LayoutManager::askRectangle("StartGoals.icon").value_or(Rect()), *icon);
  core::TextStyle style = LayoutManager::askStyle("StartGoals.txtNum");
  style.color = TEXT_COLOR;
  auto number = add(core::DisplayUtil::createTextFieldFromStyle(style));
  number->text(std::to_string(_goal.amount));
}

}  // namespace game
