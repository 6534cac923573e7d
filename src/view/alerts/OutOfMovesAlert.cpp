#include "view/alerts/OutOfMovesAlert.h"

#include "ads/AdManager.h"
#include "ads/event/AdEvent.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/managers/StorageManager.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/HelperEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "view/bars/CoinsBar.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void OutOfMovesAlert::createChildren() {
  addFrame("alert_outOfMoves");
  addPaidButton("okButton", "button_buyMoves", HelpersModel::EXTRA_MOVES, {*this, [this] { onBuy(); }});
  addButton("closeButton", "panels/closeButton", "", {*this, [this] { onEnd(); }});
  auto coins = add(make<CoinsBar>(false));
  core::LayoutManager::apply(*coins, "OutOfMovesAlert.coinsBar");
  AdManager& adverts = Context::adManager();
  bool isPhone = SetupMap::PLATFORM != core::DisplayUtil::OTHER_SYSTEM;
  if (isPhone && adverts.active() && adverts.isAdReadyForTrigger("outOfMoves"))
    _advButton = addButton("advButton", "btnAdvFree", "", {*this, [this] { onAdvert(); }});
  GameAlert::createChildren();
}

void OutOfMovesAlert::onBuy() {
  if (Context::helpersModel().useHelper(HelpersModel::EXTRA_MOVES)) playOn();
}

void OutOfMovesAlert::onEnd() {
  Context::gameModel().endGame(GameModel::END_MOVESOUT);
  close();
}

void OutOfMovesAlert::onAdvert() {
  _advButton->visible(false);
  Context::dispatcher()->on<&OutOfMovesAlert::onAdShown>(AdEvent::AD_SHOWN, *this);
  Context::adManager().tryToShowAd(Value::map({{"trigger", "outOfMoves"}}));
}

void OutOfMovesAlert::onAdShown() {
  Context::dispatcher()->off<&OutOfMovesAlert::onAdShown>(AdEvent::AD_SHOWN, *this);
  Context::dispatcher()->send(HelperEvent::ACTIVATE_HELPER,
                              {.helper = std::string(HelpersModel::EXTRA_MOVES)});
  playOn();

  CallsMap& calls = Context::callsMap();
  std::string device = Context::storageManager().deviceId();
  Value placement = Value::map({{"placement", "extramoves"}});
  calls.addStatsEvent("ad", Value::map({{"unique_device_id", device},
                                        {"app_version", SetupMap::BUILD_VERSION},
                                        {"usermaxlevel", Context::userModel().getMaxCompletedLevel()},
                                        {"payload", placement}}));
  calls.addStatsEvent("award", Value::map({{"round_hash", core::ObjectUtil::getGUID()},
                                           {"award_type", "ad"},
                                           {"unique_device_id", device},
                                           {"currency_name", "extramoves"},
                                           {"currency_val", 1},
                                           {"currency_type", "booster"},
                                           {"level_id", Context::userModel().currentLevel},
                                           {"additional_data", placement}}));
  calls.sendStatsEvents();
}

// The moves are there already.
void OutOfMovesAlert::playOn() {
  GameModel& model = Context::gameModel();
  machine().clock.after(0.5, {model, [] { Context::soundsManager().playSound("moves_fly"); }});
  close({model, [&model] { model.resumeGame(); }});
  if (!BoardUtils::instance) return;
  BoardUtils::instance->dispatchBoardEvent(BoardEvent::REMOVE_ALL_ZERO_MBOMBS);
  BoardUtils::instance->dispatchBoardEvent(BoardEvent::CHECK_SHUFFLE_CASE);
}

}  // namespace game
