#include "view/duels/TournamentCooldownPanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/service/ServerQueue.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/ProfileEvent.h"
#include "model/ProfileModel.h"
#include "model/UserModel.h"
#include "view/duels/TournamentCooldownTimer.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {
namespace {

int price() { return Context::config()["TOURNAMENT_PARAMS"]["enterPrice"].whole(); }

}  // namespace

void TournamentCooldownPanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  Parts parts(*this, "TournamentCooldownPanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"), lang.getLang("panel_tcooldown_title"));
  parts.text("txtBody", lang.getLang("panel_tcooldown_body"));
  parts.picture("puff1", "panels/passedFriendPuff1");
  parts.picture("puff2", "panels/passedFriendPuff2");
  _timer = add(make<TournamentCooldownTimer>());
  core::LayoutManager::apply(*_timer, "TournamentCooldownPanel.timer");
  parts.picture("timerFrame", "tourney/timerFrame");
  _buyButton = parts.paidButton("buyButton", {*this, [this] { onBuy(); }}, "buyFor_label", price());
  _closeButton = parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  Context::dispatcher()->on<&TournamentCooldownPanel::onTick>(ProfileEvent::COOLDOWN_TICK, *this);
  _timer->time(Context::profileModel().tournamentCooldown());
  Panel::createChildren();
}

void TournamentCooldownPanel::onTick(const ProfileEvent& event) {
  _timer->time(event.cooldown);
  if (event.cooldown == 0) close();
}

void TournamentCooldownPanel::onBuy() {
  core::ServerQueue::Together payAndEnter(Context::serverQueue());
  if (!Context::userModel().removeCoins(price())) {
    Context::dispatcher()->send(OpenAlertEvent::NO_CURRENCY_ALERT,
                                {.initObj = UserModel::COINS_CURRENCY, .offset = Point{0, 10}});
    return;
  }
  Context::profileModel().resetTournamentCooldown();
  Context::dispatcher()->send(OpenPanelEvent::TOURNAMENT_START_PANEL);
  Context::callsMap().addStatsEvent("helper", Value::map({{"level_id", 0},
                                                          {"helper_id", "tourney_cooldown_reset"},
                                                          {"currencyType", "coins"},
                                                          {"currencyCost", price()},
                                                          {"afterPurchase", false}}));
}

void TournamentCooldownPanel::close(Call<> onClose) {
  if (!_closeButton->isEnabled()) return;
  _buyButton->isEnabled(false);
  _closeButton->isEnabled(false);
  Panel::close(std::move(onClose));
}

}  // namespace game
