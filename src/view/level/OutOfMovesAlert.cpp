#include "view/level/OutOfMovesAlert.h"

#include "ads/AdManager.h"
#include "ads/AdvertStats.h"
#include "ads/event/AdEvent.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ObjectUtil.h"
#include "events/HelperEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "view/game/systems/BoardUtils.h"
#include "view/parts/CoinsBar.h"

using namespace platform;

namespace game {

OutOfMovesAlert::OutOfMovesAlert()
    : GameAlert(Context::tourneySystem().playingNowTGame ? "OutOfMovesAlertT" : "OutOfMovesAlert") {}

void OutOfMovesAlert::createChildren() {
  const core::LangManager& lang = Context::langManager();
  auto moves = Context::helpersModel().getHelper(HelpersModel::EXTRA_MOVES);
  addFrame(lang.getLang("alert_outOfMoves_title"),
           lang.getLang("alert_outOfMoves_body", moves->params["extraMoves"]));
  parts.paidButton("okButton", {*this, [this] { onBuy(); }}, "button_buyMoves", moves->cost);
  core::Button::Call end{*this, [this] { onEnd(); }};
  if (Context::tourneySystem().playingNowTGame)
    parts.button("cancelButton", "panels/cancelButton", end, "button_endGame");
  else
    parts.button("closeButton", "panels/closeButton", end);
  core::LayoutManager::apply(*add(make<CoinsBar>(false)), "OutOfMovesAlert.coinsBar");
  if (Context::adManager().offers(AdTriggerVO::OUT_OF_MOVES_PANEL))
    _advButton = parts.button("advButton", "btnAdvFree", {*this, [this] { onAdvert(); }});
  GameAlert::createChildren();
}

void OutOfMovesAlert::onBuy() {
  if (Context::helpersModel().useHelper(HelpersModel::EXTRA_MOVES)) playOn(*this);
}

void OutOfMovesAlert::onEnd() {
  if (Context::tourneySystem().playingNowTGame)
    Context::tourneySystem().userEndWithOutOfMoves();
  else
    Context::gameModel().endGame(GameModel::END_MOVESOUT);
  close();
}

void OutOfMovesAlert::onAdvert() {
  _advButton->visible(false);
  TournamentSystem& tourney = Context::tourneySystem();
  tourney.holdTimer(true);
  Context::dispatcher()->on(AdEvent::AD_DISMISSED, {*this, [&tourney] { tourney.holdTimer(false); }});
  Context::adManager().tryToShowAd(Value::map({{"trigger", AdTriggerVO::OUT_OF_MOVES_PANEL}}),
                                   {*this, [this] { onEarned(); }});
}

void OutOfMovesAlert::onEarned() {
  Context::dispatcher()->send(HelperEvent::ACTIVATE_HELPER,
                              {.helper = std::string(HelpersModel::EXTRA_MOVES)});
  playOn(*this);
  const char* placement = "extramoves";
  AdvertStats::addWatched(placement);
  AdvertStats::addAward(placement, Value::map({{"round_hash", core::ObjectUtil::getGUID()},
                                               {"currency_name", "extramoves"},
                                               {"currency_val", 1},
                                               {"currency_type", "booster"},
                                               {"level_id", Context::userModel().currentLevel}}));
  Context::callsMap().sendStatsEvents();
}

void OutOfMovesAlert::playOn(core::Panel& offer) {
  Context::tourneySystem().giveSecondChanceToUser();
  GameModel& model = Context::gameModel();
  machine().clock.after(0.5, {model, [] { Context::soundsManager().playSound("moves_fly"); }});
  offer.transitionDuration = core::PopUpManager::TRANSITION_DURATION;  // only its coming is slow
  offer.close({model, [&model] { model.resumeGame(); }});
  if (!BoardUtils::instance) return;
  BoardUtils::instance->dispatchBoardEvent(BoardEvent::REMOVE_ALL_ZERO_MBOMBS);
  BoardUtils::instance->dispatchBoardEvent(BoardEvent::CHECK_SHUFFLE_CASE);
}

}  // namespace game
