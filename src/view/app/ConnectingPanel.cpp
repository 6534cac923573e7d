#include "view/app/ConnectingPanel.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/LangManager.h"
#include "util/Spin.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

// The answer may come before the content is there.
void ConnectingPanel::made() {
  Panel::made();
  Context::dispatcher()->on<&ConnectingPanel::onLoaded>(UserEvent::USER_LOADED, *this);
  Context::dispatcher()->on<&ConnectingPanel::onFailed>(UserEvent::USER_LOGIN_FAILED, *this);
}

void ConnectingPanel::createChildren() {
  Parts parts(*this, "ConnectingPanel");
  _txtTitle = parts.headline(*parts.frame("support", "panels/panelBack2"), "");
  _txtBody = parts.text("txtBody", "");
  _indicator = parts.picture("loading", "panels/indicator");
  spin(*_indicator, 1);
  _sadPuffs = parts.picture("sadPuffs", "panels/sadPuffs");
  _okButton = parts.button("okButton", "panels/okButton", {*this, [this] { close(); }}, "button_ok");
  showTexts();
  Panel::createChildren();
}

void ConnectingPanel::onFailed(const UserEvent& event) {
  _hasFailed = true;
  if (!event.error.empty()) _error = event.error;
  if (_txtTitle) showTexts();
}

void ConnectingPanel::showTexts() {
  core::LangManager& lang = Context::langManager();
  _txtTitle->text(lang.getLang(_hasFailed ? "panel_connecting_error_title" : "panel_connecting_title"));
  _txtBody->text(lang.getLang(_hasFailed ? _error : "panel_connecting_body"));
  _indicator->visible(!_hasFailed);
  _sadPuffs->visible(_hasFailed);
  _okButton->visible(_hasFailed);
}

}  // namespace game
