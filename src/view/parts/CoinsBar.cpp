#include "view/parts/CoinsBar.h"

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"
#include "view/parts/AddButton.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void CoinsBar::made() {
  Container::made();
  std::string layout = _showAddButton ? "CoinsBar" : "CoinsBar2";
  Parts parts(*this, layout);
  auto back = parts.picture("coinsBar", _showAddButton ? "bars/coinsBar2" : "bars/coinsBar3");
  core::TextStyle style = LayoutManager::askStyle(layout + ".txtCoins");
  style.font = "Merge Pro Bold4";
  style.color = 0xffffff;
  _txtCoins = add(core::DisplayUtil::createTextFieldFromStyle(style));
  update();
  Context::dispatcher()->on<&CoinsBar::update>(UserEvent::USER_DATA_CHANGE, *this);
  Context::dispatcher()->on<&CoinsBar::onActiveTimeAward>(UserEvent::ACTIVE_TIME_AWARD, *this);
  if (_showAddButton)
    AddButton{.place = "addCoinsButton",
              .texture = "bars/addButton2",
              .tip = "tooltip_addCoins",
              .area = {back->width() - 30, back->height() - 20},
              .press = {*this, [] { onAddCoins(); }}}
        .addTo(parts);
}

void CoinsBar::update() { _txtCoins->text(std::to_string(Context::userModel().coins())); }

// A new player learns to play first.
void CoinsBar::onAddCoins() {
  const UserModel& user = Context::userModel();
  if (user.currentLevel == 1 && user.getMaxCompletedLevel() <= 1) return;
  AddButton::openShop(OpenPanelEvent::ADD_CURRENCY_PANEL, UserModel::COINS_CURRENCY);
}

void CoinsBar::onActiveTimeAward() {
  auto coin = Parts(*this, "CoinsBar").picture("freeCoin", "bars/coin");
  Point to = LayoutManager::askPoint("CoinsBar.coinsSymbol").value_or(Point());
  core::AlignUtil::flyPath(*coin, to, {.onComplete = {*coin, [coin = coin.get()] { coin->dispose(); }}});
  Context::soundsManager().playSound("freeCoin");
}

}  // namespace game
