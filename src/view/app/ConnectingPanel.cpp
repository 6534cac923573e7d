#include "view/app/ConnectingPanel.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "util/Spin.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void ConnectingPanel::createChildren() {
  const core::LangManager& lang = Context::langManager();
  Parts parts(*this, "ConnectingPanel");
  _txtTitle =
      parts.headline(*parts.frame("support", "panels/panelBack2"), lang.getLang("panel_connecting_title"));
  _txtBody = parts.text("txtBody", lang.getLang("panel_connecting_body"));
  _indicator = parts.picture("loading", "panels/indicator");
  spin(*_indicator, 1);
  _sadPuffs = parts.picture("sadPuffs", "panels/sadPuffs");
  _sadPuffs->visible(false);
  _okButton = parts.button("okButton", "panels/okButton", {*this, [this] { close(); }}, "button_ok");
  _okButton->visible(false);
  Context::dispatcher()->on<&ConnectingPanel::onLoaded>(UserEvent::USER_LOADED, *this);
  Context::dispatcher()->on<&ConnectingPanel::onFailed>(UserEvent::USER_LOGIN_FAILED, *this);
  Panel::createChildren();
}

void ConnectingPanel::onFailed(const UserEvent& event) {
  const core::LangManager& lang = Context::langManager();
  _txtTitle->text(lang.getLang("panel_connecting_error_title"));
  _txtBody->text(lang.getLang(event.error.empty() ? "panel_connecting_error_body" : event.error));
  _indicator->visible(false);
  _sadPuffs->visible(true);
  _okButton->visible(true);
}

}  // namespace game
