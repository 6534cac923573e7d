#include "view/shop/AwardCoinAlert.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"

namespace game {

void AwardCoinAlert::createChildren() {
  const core::LangManager& lang = Context::langManager();
  auto frame = parts.frame("support", "panels/panelBack2");
  parts.headline(*frame, lang.getLang("alert_awardCoin_title"));
  parts.picture("coin", "bars/coinbig");
  parts.text("txtBody", lang.getLang("alert_awardCoin_body", initObj));
  parts.picture("puff1", "panels/passedFriendPuff1");
  parts.picture("puff2", "panels/passedFriendPuff2");
  addOk();
  GameAlert::createChildren();
}

}  // namespace game
