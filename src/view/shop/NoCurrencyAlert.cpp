#include "view/shop/NoCurrencyAlert.h"

#include "controller/Context.h"
#include "events/OpenPanelEvent.h"
#include "model/GameModel.h"
#include "model/UserModel.h"

using platform::Value;

namespace game {

void NoCurrencyAlert::createChildren() {
  bool isCash = initObj.text() == UserModel::CASH_CURRENCY;
  say(isCash ? "alert_noCash" : "alert_noCoins");
  parts.button("okButton", "panels/resumeButton", {*this, [this] { onAdd(); }},
               isCash ? "button_addCash" : "button_addCoins");
  parts.button("cancelButton", "panels/cancelButton", {*this, [this] { close(); }}, "button_cancel");
  GameAlert::createChildren();
  Context::gameModel().pauseGame();
}

void NoCurrencyAlert::close(platform::Call<> onClose) {
  Context::gameModel().resumeGame();
  GameAlert::close(std::move(onClose));
}

void NoCurrencyAlert::onAdd() {
  Value currency = initObj;
  close();
  Context::dispatcher()->send(OpenPanelEvent::ADD_CURRENCY_PANEL, {.initObj = currency});
}

}  // namespace game
