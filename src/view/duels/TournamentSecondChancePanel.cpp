#include "view/duels/TournamentSecondChancePanel.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/StringUtil.h"
#include "events/GameEvent.h"
#include "model/HelpersModel.h"
#include "model/TournamentSystem.h"
#include "platform/Machine.h"
#include "view/level/ExitGameAlert.h"
#include "view/level/OutOfMovesAlert.h"
#include "view/parts/CoinsBar.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void TournamentSecondChancePanel::createChildren() {
  // This panel takes the place of what else asks whether the player goes on.
  for (auto question : {core::PanelClass::of<OutOfMovesAlert>(), core::PanelClass::of<ExitGameAlert>()})
    Context::popUpManager().removeAllPanelsByClass(question);
  core::LangManager& lang = Context::langManager();
  const Value& settings = Context::config()["TOURNAMENT_PARAMS"];
  Parts parts(*this, "TournamentSecondChancePanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"), lang.getLang("panel_tsecondchance_title"));
  parts.text("txtBody", lang.getLang("panel_tsecondchance_body"));
  parts.frame("goalSupport", "panels/contentFrame");
  parts.picture("movesPicture", "helpers/movesBonus");
  parts.text("lblMoves", lang.getLang("movesLeft_label") + ":");
  parts.text("txtMoves", std::to_string(settings["movesAward"].whole()));
  parts.picture("timePicture", "icons/lives2");
  parts.text("lblTime", lang.getLang("timeLeft_label"));
  parts.text("txtTime", std::to_string(settings["minutesAward"].whole()) + " " + lang.getLang("minutes"));

  parts.button("cancelButton", "panels/cancelButton", {*this, [this] { decline(); }}, "button_cancel");
  auto booster = Context::helpersModel().getHelper(HelpersModel::EXTRA_MOVES);
  parts.paidButton("buyButton", {*this, [this] { onBuy(); }}, "button_buyMoves", booster ? booster->cost : 0);
  core::LayoutManager::apply(*add(make<CoinsBar>(false)), "TournamentSecondChancePanel.coinsBar");

  _txtCountdown = parts.text("txtCountdown", "");
  _seconds = settings["secondChanceCancelTime"].whole();
  tick();
  // The offer goes when pieces that were still falling have met the goals, and when the game ends.
  for (const GameEvent::Type& type :
       {GameEvent::FINAL_EXPLOSTION_BEGIN, GameEvent::BEGIN_T_UI_LEVEL_END_ANIMATION, GameEvent::END_GAME})
    Context::dispatcher()->on<&TournamentSecondChancePanel::withdraw>(type, *this);
  Panel::createChildren();
}

// Stands still while the player is at another panel, to buy the coins for it.
void TournamentSecondChancePanel::tick() {
  if (!_isOpen) return;
  if (Context::popUpManager().lockingPanelsNo() <= 1) {
    if (_seconds < 0) return decline();
    _txtCountdown->text(core::StringUtil::mmssFormatTime(_seconds--));
  }
  machine().clock.after(1, {*this, [this] { tick(); }});
}

void TournamentSecondChancePanel::onBuy() {
  if (!_isOpen || !Context::helpersModel().useHelper(HelpersModel::EXTRA_MOVES)) return;
  _isOpen = false;
  OutOfMovesAlert::playOn(*this);
}

void TournamentSecondChancePanel::decline() {
  if (!_isOpen) return;
  withdraw();
  Context::tourneySystem().userDeclinedSecondChance();
}

void TournamentSecondChancePanel::withdraw() {
  if (!std::exchange(_isOpen, false)) return;
  close();
}

}  // namespace game
