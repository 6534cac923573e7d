#include "view/friends/LikePanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"

namespace game {

void LikePanel::createChildren() {
  addFrame(Context::langManager().getLang("panel_info_like_title"));
  parts.picture("picture", "panels/infoPictures/like");
  addMainButton("okButton", "button_like", {*this, [] { Context::callsMap().likeMe(); }});
  PromptPanel::createChildren();
}

}  // namespace game
