#include "view/level/EndGoals.h"

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "core/ui/Group.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "view/level/EndGoalItem.h"
#include "view/level/GoalItem.h"

using namespace platform;

namespace game {

void EndGoals::made() {
  Container::made();
  const GameModel& model = Context::gameModel();
  auto level = Context::levelsModel().getLevel(_levelNo);
  if (!level) return;
  size_t count = model.tasks().size();
  double gap = count == 4 ? -7 : core::LayoutManager::ask("EndGoals.goalsGroup.gap").number(0);
  auto group = add(make<core::Group>(core::Group::VERTICAL_LAYOUT, gap));
  if (model.mode() == GameModel::BOSS_MODE)
    group->add(make<EndGoalItem>("tasks/boss", level->initialBosses - model.bossesLeft(),
                                 level->initialBosses, 0.5));
  for (size_t i = 0; i < count; ++i) {
    const TaskVO& task = *model.tasks()[i];
    group->add(make<EndGoalItem>(GoalItem::textureOf(task, *level), task.achieved, task.amount,
                                 0.5 + 0.5 * double(i)));
  }
}

}  // namespace game
