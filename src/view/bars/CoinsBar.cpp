#include "view/bars/CoinsBar.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "core/ui/Button.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"
#include "platform/display/Box.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void CoinsBar::made() {
  Container::made();
  std::string layout = _showAddButton ? "CoinsBar" : "CoinsBar2";
  _coinsBar = add(
      make<Image>(Context::assetsManager().getTexture(_showAddButton ? "bars/coinsBar2" : "bars/coinsBar3")));
  LayoutManager::apply(*_coinsBar, layout + ".coinsBar");
  core::TextStyle style = LayoutManager::askStyle(layout + ".txtCoins");
  style.font = "Merge Pro Bold4";
  style.color = 0xffffff;
  _txtCoins = add(core::DisplayUtil::createTextFieldFromStyle(style));
  update();
  Context::dispatcher()->on<&CoinsBar::update>(UserEvent::USER_DATA_CHANGE, *this);
  Context::dispatcher()->on<&CoinsBar::onActiveTimeAward>(UserEvent::ACTIVE_TIME_AWARD, *this);
  if (_showAddButton) addAddButton();
}

// It is touched nearly anywhere on the bar.
void CoinsBar::addAddButton() {
  auto button = add(core::Button::createButton(Context::assetsManager().getTexture("bars/addButton2"),
                                               {*this, [this] { onAddCoins(); }}));
  LayoutManager::apply(*button, "CoinsBar.addCoinsButton");
  double right = button->width();
  auto area = make<Box>(_coinsBar->width() - 30, _coinsBar->height() - 20);
  area->x = right - area->width();
  area->alpha = 0;
  button->add(area, 0);
  if (!Context::isMobile())
    Context::popUpManager().assignToolTip(Context::langManager().getLang("tooltip_addCoins"), *button);
}

void CoinsBar::update() { _txtCoins->text(std::to_string(Context::userModel().coins())); }

void CoinsBar::onAddCoins() {
  if (Context::userModel().currentLevel == 1) return;  // the first level isn't the place for it
  if (!Context::isUnidentified() && Context::isOnline())
    return Context::dispatcher()->send(OpenPanelEvent::ADD_CURRENCY_PANEL, {.initObj = "coins"});
  Context::dispatcher()->send(OpenAlertEvent::SERVER_ERROR_ALERT,
                              {.initObj = with(ServerError{"alert_serverError_offline"})});
}

void CoinsBar::onActiveTimeAward() {
  auto coin = add(make<Image>(Context::assetsManager().getTexture("bars/coin")));
  LayoutManager::apply(*coin, "CoinsBar.freeCoin");
  Point to = LayoutManager::askPoint("CoinsBar.coinsSymbol").value_or(Point());
  core::AlignUtil::flyPath(*coin, to, {.onComplete = {*coin, [coin = coin.get()] { coin->dispose(); }}});
  Context::soundsManager().playSound("freeCoin");
}

}  // namespace game
