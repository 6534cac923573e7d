#include "view/parts/BoosterToolTip.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/utils/AlignUtil.h"
#include "model/HelpersModel.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void BoosterToolTip::made() {
  Container::made();
  touchable = false;
  Parts parts(*this, "BoosterToolTip");
  _support = parts.picture("support", "panels/boosterToolTip");
  _txtTitle = parts.text("txtTitle", "");
  _txtBody = parts.text("txtBody", "");
  pivotX = _support->width() / 2, pivotY = _support->height();
}

std::string BoosterToolTip::describe(const std::string& booster) {
  auto helper = Context::helpersModel().getHelper(booster);
  std::string_view amount = booster == HelpersModel::EXTRA_TIME ? "extraTime" : "extraMoves";
  return Context::langManager().getLang("helper_" + booster + "_descr",
                                        helper ? helper->params[amount] : Value());
}

void BoosterToolTip::update(const std::string& name, Point point, int level) {
  core::LangManager& lang = Context::langManager();
  auto helper = Context::helpersModel().getHelper(name);
  int reached = std::max(Context::userModel().getMaxCompletedLevel(), level);
  bool locked = Context::isMobile() && helper && reached < helper->minLevel;
  _txtTitle->text(lang.getLang("helper_" + name));
  _txtBody->text(locked ? lang.getLang("tooltip_unlockHelper", helper->minLevel) : describe(name));
  auto grey = std::make_shared<ColourFilter>();
  grey->saturation(-1);
  _support->filter = locked ? grey : nullptr;
  x = point.x, y = point.y;
  core::AlignUtil::keepOnScreen(*this);
}

}  // namespace game
