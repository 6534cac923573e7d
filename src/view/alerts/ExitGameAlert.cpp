#include "view/alerts/ExitGameAlert.h"

#include "controller/Context.h"
#include "model/GameModel.h"

namespace game {

void ExitGameAlert::createChildren() {
  addFrame("alert_exit");
  auto onReturn = [this] { close({Context::gameModel(), [] { Context::gameModel().resumeGame(); }}); };
  addButton("okButton", "panels/resumeButton", "button_return", {*this, onReturn});
  addButton("cancelButton", "panels/cancelButton", "button_exit", {*this, [this] { onExit(); }});
  GameAlert::createChildren();
}

void ExitGameAlert::onExit() {
  close();
  Context::gameModel().endGame(GameModel::END_EXIT);
}

}  // namespace game
