#include "view/friends/PermissionsPanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "model/UserModel.h"

namespace game {

void PermissionsPanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang("panel_permissions_title"));
  parts.text("txtBody", lang.getLang("panel_permissions_body"));
  parts.picture("picture", "panels/infoPictures/permissions");
  addMainButton("okButton", "button_request", {*this, [this] { request(); }});
  PromptPanel::createChildren();
}

void PermissionsPanel::request() {
  if (Context::isMobile())
    Context::userModel().requestPublishPermissions({initObj.text()});
  else
    Context::callsMap().requestMissingPermissions(initObj.text());
}

}  // namespace game
