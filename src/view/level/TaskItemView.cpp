#include "view/level/TaskItemView.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "model/TournamentSystem.h"
#include "platform/Machine.h"
#include "platform/display/Box.h"
#include "util/Pivot.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {

void TaskItemView::made() {
  Container::made();
  bool isMobile = Context::isMobile();
  std::string layout = Context::tourneySystem().playingNowTGame ? "TasksBarT" : "TasksBar";
  Rect box = LayoutManager::askRectangle(layout + ".tasksGroup").value_or(Rect());
  Point corner{box.x, box.y};
  box.x = box.y = isMobile ? 5 : 0;
  _icon = add(make<Image>(Context::assetsManager().getTexture(_texture)));
  AlignUtil::fit(box, *_icon);

  Parts parts(*this, layout);
  _amount = parts.text("txtAmount", "");
  _amount->x -= corner.x, _amount->y -= corner.y;
  if (!isMobile) _amount->y += 3;
  _check = parts.picture("check", "panels/checkedBox");
  if (!isMobile) _check->x -= corner.x, _check->y -= corner.y + 5;
  if (isMobile && _texture == "tasks/ladybug") _amount->x += 5, _check->x += 5;  // it is wide
  pivotToMiddle(*_check);
  _check->visible(false);

  Rect all = bounds(this);  // anywhere in it a finger asks for the tip
  auto area = make<Box>(all.width, all.height);
  area->x = all.x, area->y = all.y;
  area->alpha = 0;
  add(area, 0);
}

bool TaskItemView::showMissing(int amount, bool pops) {
  bool met = amount <= 0, wasMet = _check->visible();
  _amount->text(std::to_string(amount));
  _amount->visible(!met);
  _check->visible(met);
  if (met && !wasMet && pops) popCheck();
  return met && !wasMet;
}

void TaskItemView::popCheck() {
  double scale = _check->scaleX;
  _check->scaleX = _check->scaleY = 0;
  machine().tweens.to(*_check, 0.5, {{&_check->scaleX, scale}, {&_check->scaleY, scale}},
                      {.ease = ease::backOut});
  Context::soundsManager().playSound("taskComplete");
}

}  // namespace game
