#include "view/app/LogoutAlert.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "model/UserModel.h"

namespace game {

void LogoutAlert::createChildren() {
  say("logout");
  parts.button("okButton", "panels/resumeButton", {*this, [this] { close(); }}, "button_return");
  auto leave = [this] {
    close();
    Context::userModel().logoutUser();
    Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::START_SCREEN});
  };
  parts.button("cancelButton", "panels/cancelButton", {*this, leave}, "button_logout");
  GameAlert::createChildren();
}

}  // namespace game
