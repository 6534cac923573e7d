#include "view/alerts/GameAlert.h"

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

void GameAlert::addFrame(const std::string& texts, bool sad) {
  core::AssetsManager& assets = Context::assetsManager();
  support = add(make<Image>(assets.getTexture("panels/alertSupport")));
  if (sad) icon = assets.getTexture("panels/sadPuffs");
  iconPosition = LayoutManager::askPoint(_layout + ".icon");
  title = Context::langManager().getLang(texts + "_title");
  titleStyle = LayoutManager::askStyle(_layout + ".titleStyle");
  message = Context::langManager().getLang(texts + "_body");
  messageStyle = LayoutManager::askStyle(_layout + ".messageStyle");
}

std::shared_ptr<core::Button> GameAlert::addButton(const std::string& place, const char* texture,
                                                   const char* label, Button::Call action) {
  std::string layout = _layout + "." + place, text = *label ? Context::langManager().getLang(label) : "";
  auto button = add(Button::createButton(Context::assetsManager().getTexture(texture), std::move(action),
                                         text, LayoutManager::askStyle(layout + ".label")));
  button->name = place;
  LayoutManager::apply(*button, layout);
  return button;
}

std::shared_ptr<core::Button> GameAlert::addPaidButton(const std::string& place, const char* label,
                                                       std::string_view helper, Button::Call action) {
  auto button = addButton(place, "panels/playOnButton", label, std::move(action));
  auto inside = [&](auto node) {  // the layout counts from the alert's corner
    button->container().add(node);
    node->x -= button->x, node->y -= button->y;
    return node;
  };
  auto booster = Context::helpersModel().getHelper(helper);
  auto cost =
      inside(core::DisplayUtil::createTextFieldFromStyle(LayoutManager::askStyle(_layout + ".txtCost")));
  cost->text(std::to_string(booster ? booster->cost : 0));
  bool isCash = UserModel::LOCKS_CURRENCY == UserModel::CASH_CURRENCY;
  auto symbol = make<Image>(Context::assetsManager().getTexture(isCash ? "bars/cash" : "bars/coin"));
  LayoutManager::apply(*symbol, _layout + ".costSymbol");
  inside(symbol);
  return button;
}

}  // namespace game
