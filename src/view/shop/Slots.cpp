#include "view/shop/Slots.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/ui/Panel.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "events/SlotsEvent.h"
#include "model/DailyBonusModel.h"
#include "model/UserModel.h"
#include "util/Offline.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void Slots::made() {
  Container::made();
  Parts(*this, "Slots").picture("support", "slots/machine");
  Point first = LayoutManager::askPoint("Slots.reelsGroup").value_or(Point());
  double gap = LayoutManager::ask("Slots.reelsGroup.gap").number(0);
  for (int i = 0; i < REELS_NO; ++i) {
    auto reel = add(make<SlotsReel>(i));
    reel->x = first.x + i * (reel->clip->width + gap), reel->y = first.y;
    _reels.push_back(reel);
  }
  enableSpinAgain();
}

void Slots::enableSpinAgain() {
  if (_spinButton) _spinButton->dispose();
  _spinButton = nullptr;
  Parts parts(*this, "Slots");
  core::Button::Call press{*this, [this] { onPress(); }};
  if (Context::dailyBonusModel().freeSpin())
    _spinButton = parts.button("freeButton", "panels/okButton", press, "button_freeSpin");
  else if (DailyBonusModel::SPIN_COST > 0)
    _spinButton = parts.paidButton("spinButton", press, "button_paidSpin", DailyBonusModel::SPIN_COST);
}

void Slots::onPress() {
  if (!Context::isOnline()) return tellOffline();
  const UserModel& user = Context::userModel();
  DailyBonusModel& bonus = Context::dailyBonusModel();
  const std::string& currency = DailyBonusModel::SPIN_COST_CURRENCY;
  int held = currency == UserModel::CASH_CURRENCY ? user.cash() : user.coins();
  if (!bonus.freeSpin() && held < DailyBonusModel::SPIN_COST)
    return Context::dispatcher()->send(OpenAlertEvent::NO_CURRENCY_ALERT, {.initObj = currency});
  _spinButton->isEnabled(false);
  core::DisplayUtil::shrink(*_spinButton, 0.3, false);
  bonus.spinSlots({*this, [this](const Value& reply) { onSpun(reply); }}, {*this, [this] { onFault(); }});
  send(SlotsEvent::SPIN_STARTED);
}

void Slots::onSpun(const Value& reply) {
  auto rows = DailyBonusModel::PAY_TABLE.items();
  int prize = core::ObjectUtil::toInt(reply);
  auto row = std::ranges::find_if(rows, [prize](const Value& row) { return row["prize"].whole() == prize; });
  if (row == rows.end()) return onFault();
  for (int i = 0; i < REELS_NO; ++i) {
    Call<> ended{*this, [this] {
                   Context::soundsManager().stopSound("slotSpin");
                   send(SlotsEvent::SPIN_ENDED);
                 }};
    int symbol = (*row)["combination"][i].whole(SlotsReel::FIRST_SYMBOL);
    _reels[size_t(i)]->spin(symbol, i == REELS_NO - 1 ? ended : Call<>());
  }
}

void Slots::onFault() {
  Context::dispatcher()->send(OpenAlertEvent::SERVER_ERROR_ALERT,
                              {.initObj = with(ServerError{"alert_serverError_dailyBonus"})});
  if (auto panel = dynamic_cast<core::Panel*>(parent())) panel->close();
}

}  // namespace game
