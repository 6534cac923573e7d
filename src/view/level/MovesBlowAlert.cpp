#include "view/level/MovesBlowAlert.h"

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "view/parts/CoinsBar.h"

namespace game {

void MovesBlowAlert::createChildren() {
  say("alert_movesBlow", SHOCKED);
  if (auto water = Context::helpersModel().getHelper(HelpersModel::NEUTRALIZE_BOMB))
    parts.paidButton("okButton", {*this, [this] { onNeutralize(); }}, "button_neutralize", water->cost);
  parts.button("closeButton", "panels/closeButton", {*this, [this] { onEnd(); }});
  core::LayoutManager::apply(*add(platform::make<CoinsBar>(false)), "MovesBlowAlert.coinsBar");
  GameAlert::createChildren();
}

void MovesBlowAlert::onNeutralize() {
  if (Context::helpersModel().useHelper(HelpersModel::NEUTRALIZE_BOMB))
    close({Context::gameModel(), [] { Context::gameModel().resumeGame(); }});
}

void MovesBlowAlert::onEnd() {
  close();
  Context::gameModel().endGame(GameModel::END_BLOW);
}

}  // namespace game
