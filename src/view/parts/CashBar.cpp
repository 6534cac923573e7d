#include "view/parts/CashBar.h"

#include "controller/Context.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"
#include "view/parts/AddButton.h"

using namespace platform;

namespace game {

void CashBar::made() {
  Container::made();
  Parts parts(*this, "CashBar");
  parts.picture("cashBar", "bars/cashBar");
  parts.picture("cashSymbol", "bars/cash");
  _txtCash = parts.text("txtCash", "");
  auto openShop = [] { AddButton::openShop(OpenPanelEvent::ADD_CURRENCY_PANEL, UserModel::CASH_CURRENCY); };
  AddButton{.place = "addCashButton",
            .texture = "bars/addButton",
            .tip = "tooltip_addCash",
            .press = {*this, openShop}}
      .addTo(parts);
  update();
  Context::dispatcher()->on<&CashBar::update>(UserEvent::USER_DATA_CHANGE, *this);
}

void CashBar::update() {
  int cash = Context::userModel().cash();
  TextFormat format = _txtCash->format();
  format.colour = cash < 0 ? 0xff0000 : 0x40210a;
  _txtCash->format(format);
  _txtCash->text(std::to_string(cash));
}

}  // namespace game
