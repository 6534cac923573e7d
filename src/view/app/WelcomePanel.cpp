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
  auto signIn = [this] {
    Context::userModel().loginUser();
    close();
  };
  auto login = parts.button("okButton", "panels/connectButton", {*this, signIn}, "button_facebook");
  Context::setupMap().addFBLogo(
      login->container(), {50, 50},
      core::LayoutManager::askPoint("WelcomePanel.okButton.logo").value_or(Point()));
  parts.button("secondButton", "panels/okButton", {*this, [this] { close(); }}, "button_missOut");
  Panel::createChildren();
}

}  // namespace game
