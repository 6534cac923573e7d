#include "view/alerts/NoPossibleMovesAlert.h"

#include "controller/Context.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"

namespace game {

void NoPossibleMovesAlert::createChildren() {
  addFrame("alert_noPossibleMoves", false);
  addPaidButton("shuffleButton", "button_shuffle", HelpersModel::SHUFFLE, {*this, [this] { onShuffle(); }});
  addButton("cancelButton", "panels/cancelButton", "button_endGame", {*this, [this] { onEnd(); }});
  GameAlert::createChildren();
}

void NoPossibleMovesAlert::onShuffle() {
  Context::helpersModel().useHelper(HelpersModel::SHUFFLE);
  close({Context::gameModel(), [] { Context::gameModel().resumeGame(); }});
}

void NoPossibleMovesAlert::onEnd() {
  close();
  Context::gameModel().endGame(GameModel::END_FAIL);
}

}  // namespace game
