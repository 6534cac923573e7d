#include "view/app/WelcomePanel.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void WelcomePanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  Parts parts(*this, "WelcomePanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"), lang.getLang("panel_welcome_title"));
  parts.picture("picture", "panels/infoPictures/permissions");
  parts.text("txtBody", lang.getLang("panel_welcome_body", Context::config()["MERGE_GUEST_BONUS"].whole(20)));
  _loginButton =
      parts.button("okButton", "panels/connectButton", {*this, [this] { leave(true); }}, "button_facebook");
  Context::setupMap().addFBLogo(
      _loginButton->container(), {50, 50},
      core::LayoutManager::askPoint("WelcomePanel.okButton.logo").value_or(Point()));
  _missOutButton =
      parts.button("secondButton", "panels/okButton", {*this, [this] { leave(false); }}, "button_missOut");
  Panel::createChildren();
}

void WelcomePanel::leave(bool toSignIn) {
  if (!_loginButton->isEnabled()) return;
  _loginButton->isEnabled(false);
  _missOutButton->isEnabled(false);
  if (toSignIn) Context::userModel().loginUser();
  close();
}

}  // namespace game
