#include "view/components/BoosterToolTip.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/DisplayUtil.h"
#include "model/HelpersModel.h"
#include "model/UserModel.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void BoosterToolTip::made() {
  Container::made();
  touchable = false;
  _support = add(make<Image>(Context::assetsManager().getTexture("panels/boosterToolTip")));
  LayoutManager::apply(*_support, "BoosterToolTip.support");
  auto addText = [this](const char* style) {
    return add(core::DisplayUtil::createTextFieldFromStyle(LayoutManager::askStyle(style)));
  };
  _txtTitle = addText("BoosterToolTip.txtTitle");
  _txtBody = addText("BoosterToolTip.txtBody");
  pivotX = _support->width() / 2, pivotY = _support->height();
}

std::string BoosterToolTip::describe(const std::string& booster) {
  auto helper = Context::helpersModel().getHelper(booster);
  std::string_view amount = booster == HelpersModel::EXTRA_TIME ? "extraTime" : "extraMoves";
  return Context::langManager().getLang("helper_" + booster + "_descr",
                                        helper ? helper->params[amount] : Value());
}

void BoosterToolTip::update(const std::string& name, Point point) {
  core::LangManager& lang = Context::langManager();
  auto helper = Context::helpersModel().getHelper(name);
  bool locked = Context::isMobile() && helper && Context::userModel().nextLevel() < helper->minLevel;
  _txtTitle->text(lang.getLang("helper_" + name));
  _txtBody->text(locked ? lang.getLang("tooltip_unlockHelper", helper->minLevel) : describe(name));
  auto grey = std::make_shared<ColourFilter>();
  grey->saturation(-1);
  _support->filter = locked ? grey : nullptr;
  x = point.x, y = point.y;
}

}  // namespace game
