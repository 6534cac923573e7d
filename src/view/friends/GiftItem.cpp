#include "view/friends/GiftItem.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/LangManager.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/HelpersModel.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void GiftItem::made() {
  Container::made();
  Parts parts(*this, "GiftItem");
  parts.picture("support", "panels/giftSlot");
  Parts::tip(*parts.picture("icon", "helpers/" + gift), "helper_" + gift + "_descr");
  parts.text("txtName", Context::langManager().getLang("helper_" + gift));
  parts.button("sendButton", "panels/smallGreenButton", {*this, [this] { onSend(); }}, "button_sendGift");
}

void GiftItem::onSend() {
  if (gift == HelpersModel::LIFE_GIFT)
    Context::dispatcher()->send(OpenPanelEvent::SEND_LIVES_PANEL);
  else
    Context::dispatcher()->send(OpenPanelEvent::INVITE_FRIENDS_PANEL,
                                {.initObj = with(FriendsRequest{.gift = gift})});
}

}  // namespace game
