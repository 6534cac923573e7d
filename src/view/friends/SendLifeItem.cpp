#include "view/friends/SendLifeItem.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "model/FriendsModel.h"

namespace game {

SendLifeItem::SendLifeItem(std::shared_ptr<FriendVO> person)
    : FriendItem(person, "SendLifeItem", !Context::friendsModel().canSendLife(*person)) {}

void SendLifeItem::made() {
  FriendItem::made();
  core::LangManager& lang = Context::langManager();
  parts.text("txtReceiver", lang.getLang("panel_sendLives_receiver", username()));
  if (!isDisabled) {
    parts.text("txtExtraLife", lang.getLang("panel_sendLives_extraLife"));
    parts.picture("lifeIcon", "icons/livesRewardIcon");
    return;
  }
  parts.text("txtSent", lang.getLang("panel_sendLives_sent"));
  parts.picture("checkMark", "panels/goalCompleted");
  child("support")->alpha = 0.7;
  Parts::tip(*this, "tooltip_maxLives", {.align = std::string(core::AlignUtil::ALIGN_LEFT_BOTTOM)});
}

}  // namespace game
