#include "view/level/LevelGoalAlert.h"

#include <numbers>

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "events/Openings.h"
#include "model/LevelsModel.h"
#include "platform/Machine.h"
#include "util/Callback.h"
#include "util/Pivot.h"
#include "view/level/GoalItem.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

constexpr double radians(double degrees) { return degrees * std::numbers::pi / 180; }

}  // namespace

void LevelGoalAlert::createChildren() {
  Parts parts(*this, "LevelGoalAlert");
  support = parts.frame("support", "panels/goalAlertSupport");
  parts.picture("goalSupport", "panels/goalsbg");
  add(createGoals());
  std::string mode = Context::levelsModel().getMode(argsOf<LevelGoals>(initObj).levelNo);
  parts.headline(*support, Context::langManager().getLang("goal_" + mode));
  pivotToMiddle(*this);  // it turns about its middle
  Alert::createChildren();

  Tweens& tweens = machine().tweens;
  visible(false);
  tweens.after(0.1, {*this, [this] { visible(true); }});
  tweens.after(0.75, {*this, [this] { wobble(0); }});
  tweens.after(1.5, {*this, [this] {
                       hideFrog();
                       wobble(10);
                     }});
  tweens.after(2.5, {*this, [this] { leave(); }});
  tweens.after(0.6, {*this, [this] { showFrog(); }});  // the board hangs by then
}

std::shared_ptr<Container> LevelGoalAlert::createGoals() const {
  Rect area = LayoutManager::askRectangle("LevelGoalAlert.goals").value_or(Rect());
  double w = area.width;
  const std::array<GoalItem::Spread, 4> phone{
      {{w / 2, 0}, {w / 3, w / 3}, {w / 4 - 50, w / 4 + 30}, {w / 5 - 45, w / 5 + 20}}};
  const std::array<GoalItem::Spread, 4> page{
      {{w / 2, 0}, {w / 3, w / 3}, {w / 4 - 40, w / 4 + 40}, {w / 5 - 35, w / 5 + 19}}};
  auto level = Context::levelsModel().getLevel(argsOf<LevelGoals>(initObj).levelNo);
  auto goals = level ? GoalItem::createRow(*level, Context::isMobile() ? phone : page) : make<Container>();
  goals->x = area.x + 5, goals->y = area.y;
  return goals;
}

// It jumps up from behind the board onto its upper edge, and stays there when the board comes and goes.
void LevelGoalAlert::showFrog() {
  Context::soundsManager().playSound("taskFrogJump");
  _frog = Context::animationsManager().createArmature("goalfrogAnim", "firstGame");
  if (!_frog || !parent()) return;
  auto display = parent()->add(_frog->display(), parent()->indexOf(*this));
  display->touchable = false;
  display->x = AlignUtil::screenCenter().x;
  display->y = AlignUtil::screenCenter().y - height() / 2 + 14 + offsets.value_or(Point()).y;
  _frog->play("jumpUp", 1);
}

void LevelGoalAlert::hideFrog() {
  if (!_frog) return;
  _frog->on(Armature::COMPLETE, {*this, [this] { _frog->display()->visible(false); }});
  _frog->play("jumpDown", 1);
}

void LevelGoalAlert::wobble(int delay) {
  double at = delay;
  for (auto [angle, frames] : {std::pair{-2.2, 5}, {0.3, 3}, {0.0, 2}}) {
    machine().tweens.to(*this, frames, {{&rotation, radians(angle)}}, {.delay = at, .frames = true});
    at += frames;
  }
}

void LevelGoalAlert::leave() {
  machine().tweens.to(*this, 0.3, {{&rotation, radians(-12.2)}});
  close({*this, [callback = argsOf<LevelGoals>(initObj).onClose] { Callback::run(callback); }});
}

void LevelGoalAlert::onDispose() {
  if (_frog) _frog->dispose();
  Alert::onDispose();
}

}  // namespace game
