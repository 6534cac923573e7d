#include "view/level/PausedGameAlert.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "model/GameModel.h"

namespace game {

void PausedGameAlert::createChildren() {
  addFrame(Context::langManager().getLang("alert_paused_title"), "", nullptr);
  parts.picture("puff1", "panels/passedFriendPuff1");
  parts.picture("puff2", "panels/passedFriendPuff2");
  auto goOn = [this] { close({Context::gameModel(), [] { Context::gameModel().resumeGame(); }}); };
  parts.button("okButton", "panels/resumeButton", {*this, goOn}, "button_resume");
  GameAlert::createChildren();
}

}  // namespace game
