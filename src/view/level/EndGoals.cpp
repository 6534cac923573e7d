#include "view/level/EndGoals.h"

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "core/ui/Group.h"
#include "model/LevelsModel.h"
#include "view/level/EndGoalItem.h"
#include "view/level/GoalItem.h"

using namespace platform;

namespace game {

void EndGoals::made() {
  Container::made();
  auto level = Context::levelsModel().getLevel(_levelNo);
  if (!level) return;
  auto goals = GoalItem::goalsOf(*level);
  _achieved.resize(goals.size());
  double gap = goals.size() == 4 ? -7 : core::LayoutManager::ask("EndGoals.goalsGroup.gap").number(0);
  auto group = add(make<core::Group>(core::Group::VERTICAL_LAYOUT, gap));
  for (size_t i = 0; i < goals.size(); ++i)
    group->add(make<EndGoalItem>(goals[i].texture, _achieved[i], goals[i].amount, 0.5 + 0.5 * double(i)));
}

}  // namespace game
