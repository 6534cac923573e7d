#include "view/shop/SpecialSaleBar.h"

#include "controller/Context.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/StringUtil.h"
#include "events/OpenPanelEvent.h"
#include "events/ProductEvent.h"
#include "events/ProfileEvent.h"
#include "model/ProfileModel.h"
#include "util/Offline.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void SpecialSaleBar::made() {
  Container::made();
  Parts parts(*this, "SpecialSaleBar");
  auto open = [] {
    if (!Context::isOnline()) return tellOffline();
    Context::dispatcher()->send(OpenPanelEvent::SPECIAL_SALE_PANEL);
  };
  auto button = parts.button("button", "panels/specialSaleButton", {*this, open}, "button_specialSale");
  Parts::tip(*button, "tooltip_specialSale",
             {.align = std::string(core::AlignUtil::ALIGN_LEFT_BOTTOM), .offset = Point{0, 10}});
  _txtTimer = parts.text("txtTimer", "");
  visible(Context::profileModel().getSaleCooldown() > 0);
  Context::dispatcher()->on<&SpecialSaleBar::onSale>(ProductEvent::SPECIAL_SALE_UPDATED, *this);
  Context::dispatcher()->on<&SpecialSaleBar::onTick>(ProfileEvent::SALE_COOLDOWN_TICK, *this);
}

void SpecialSaleBar::onSale() {
  visible(Context::profileModel().getSaleCooldown() > 0 && Context::isOnline());
}

void SpecialSaleBar::onTick() {
  int left = Context::profileModel().getSaleCooldown();
  _txtTimer->text(core::StringUtil::mmssFormatTime(left));
  if (left == 0) visible(false);
}

}  // namespace game
