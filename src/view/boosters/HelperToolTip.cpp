#include "view/boosters/HelperToolTip.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "model/HelpersModel.h"
#include "view/boosters/HelpersBar.h"
#include "view/parts/BoosterToolTip.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {

void HelperToolTip::made() {
  Container::made();
  name = "helperToolTip";
  touchable = false;
  Parts parts(*this, "HelperToolTip");
  _support = parts.picture("support", "panels/boosterToolTip");
  _pointer = parts.picture("pointer", "bars/helperToolTipPointer");
  _pointer->pivotX = _pointer->width() / 2;
  _txtTitle = parts.text("txtTitle", "");
  _txtBody = parts.text("txtBody", "");
}

void HelperToolTip::update(const std::string& name, Point point) {
  auto helper = Context::helpersModel().getHelper(name);
  if (!helper) return;
  core::LangManager& lang = Context::langManager();
  _txtTitle->text(lang.getLang("helper_" + name));
  bool isExtra = name == HelpersModel::EXTRA_TIME || name == HelpersModel::EXTRA_MOVES;
  if (isExtra || HelpersBar::isUnlocked(*helper))
    _txtBody->text(BoosterToolTip::describe(name));
  else
    _txtBody->text(lang.getLang("tooltip_unlockHelper", helper->minLevel));
  position(point);
}

// The pointer stands under the button; near the right edge the rest moves to the left.
void HelperToolTip::position(Point point) {
  double room = AlignUtil::STAGE_WIDTH - (parent() ? parent()->toStage(point).x : point.x);
  double wide = _support->width();
  _pointer->x = std::min(30 + std::max(wide - 30 - room, 0.), wide - 27);
  pivotX = _pointer->x, pivotY = _pointer->y;
  x = point.x, y = point.y + LayoutManager::ask("HelperToolTip.distance").number(0);
  AlignUtil::keepOnScreen(*this);
}

}  // namespace game
