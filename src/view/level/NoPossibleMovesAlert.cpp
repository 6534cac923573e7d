#include "view/level/NoPossibleMovesAlert.h"

#include "controller/Context.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"

namespace game {

void NoPossibleMovesAlert::createChildren() {
  say("alert_noPossibleMoves", SHOCKED);
  int cost = Context::helpersModel().getHelper(HelpersModel::SHUFFLE)->cost;
  parts.paidButton("okButton", {*this, [this] { onShuffle(); }}, "button_shuffle", cost);
  parts.button("cancelButton", "panels/cancelButton", {*this, [this] { onEnd(); }}, "button_endGame");
  GameAlert::createChildren();
}

void NoPossibleMovesAlert::onShuffle() {
  if (Context::helpersModel().useHelper(HelpersModel::SHUFFLE))
    close({Context::gameModel(), [] { Context::gameModel().resumeGame(); }});
}

void NoPossibleMovesAlert::onEnd() {
  close();
  Context::gameModel().endGame(GameModel::END_FAIL);
}

}  // namespace game
