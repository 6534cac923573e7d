#include "view/level/ExitGameAlert.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/LivesModel.h"
#include "model/TournamentSystem.h"

namespace game {

void ExitGameAlert::createChildren() {
  const core::LangManager& lang = Context::langManager();
  const char* loss = Context::tourneySystem().playingNowTGame    ? "alert_exit_duel"
                     : Context::livesModel().hasUnlimitedLives() ? "alert_exit_score"
                                                                 : "alert_exit_body";
  addFrame(lang.getLang("alert_exit_title"), lang.getLang(loss));
  auto onReturn = [this] { close({Context::gameModel(), [] { Context::gameModel().resumeGame(); }}); };
  parts.button("okButton", "panels/resumeButton", {*this, onReturn}, "button_return");
  // He has won meanwhile, or a duel's time was up.
  for (const auto& type : {GameEvent::FINAL_EXPLOSTION_BEGIN, GameEvent::BEGIN_T_UI_LEVEL_END_ANIMATION})
    Context::dispatcher()->on(type, {*this, onReturn});
  parts.button("cancelButton", "panels/cancelButton", {*this, [this] { onExit(); }}, "button_exit");
  GameAlert::createChildren();
}

void ExitGameAlert::onExit() {
  close();
  TournamentSystem& tournament = Context::tourneySystem();
  if (tournament.playingNowTGame) tournament.userExit();
  Context::gameModel().endGame(GameModel::END_EXIT);
}

}  // namespace game
