#include "view/parts/GiftsNotification.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "events/HelperEvent.h"
#include "events/ProductEvent.h"
#include "model/HelpersModel.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void CountBubble::made() {
  Container::made();
  Parts parts(*this, "GiftsNotification");
  parts.picture("bubble", "panels/countBubble");
  _txtCount = parts.text("txtGifts", "");
  touchable = false;
  value(0);
}

void CountBubble::value(int count) {
  _txtCount->text(std::to_string(count));
  visible(count > 0);
}

void GiftsNotification::made() {
  CountBubble::made();
  count();
  Context::dispatcher()->on<&GiftsNotification::count>(HelperEvent::MESSAGES_CHANGE, *this);
  Context::dispatcher()->on<&GiftsNotification::count>(HelperEvent::COOLDOWN_TICK, *this);  // one is accepted
}

void GiftsNotification::count() { value(Context::helpersModel().giftsPendingAccept()); }

void DealsNotification::made() {
  CountBubble::made();
  count();
  Context::dispatcher()->on<&DealsNotification::count>(ProductEvent::DEAL_SUCCEED, *this);
}

void DealsNotification::count() { value(SetupMap::DEAL_ALLOWED); }

}  // namespace game
