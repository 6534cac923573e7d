#include "view/level/EndGoalItem.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "platform/Machine.h"
#include "util/Pivot.h"
#include "view/level/GoalItem.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {

void EndGoalItem::made() {
  Container::made();
  Parts parts(*this, "EndGoals");
  parts.picture("bg", "panels/goalsbg");
  parts.picture("iconbg", "panels/goalBox");
  auto icon = add(make<Image>(Context::assetsManager().getTexture(_texture)));
  AlignUtil::fit(LayoutManager::askRectangle("EndGoals.icon").value_or(Rect()), *icon);
  core::TextStyle style = LayoutManager::askStyle("EndGoals.txtNum");
  style.color = GoalItem::TEXT_COLOR;
  auto text = add(core::DisplayUtil::createTextFieldFromStyle(style));
  text->text(std::to_string(_amount) + "/" + std::to_string(_totalAmount));
  addMark();
}

void EndGoalItem::addMark() {
  bool met = _amount >= _totalAmount;
  auto mark =
      Parts(*this, "EndGoals").picture("checkMark", met ? "panels/goalCompleted" : "panels/goalFailed");
  if (!met && !Context::isMobile()) mark->x -= 3, mark->y += 5;
  pivotToMiddle(*mark);
  double scaleX = std::exchange(mark->scaleX, 0), scaleY = std::exchange(mark->scaleY, 0);
  auto sound = [met] { Context::soundsManager().playSound(met ? "taskComplete" : "taskFailed"); };
  machine().tweens.to(*mark, 0.5, {{&mark->scaleX, scaleX}, {&mark->scaleY, scaleY}},
                      {.delay = _animDelay, .ease = ease::backOut, .start = {*this, sound}});
}

}  // namespace game
