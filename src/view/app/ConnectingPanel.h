#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "events/UserEvent.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

// Stands while the player is signed in at the social network. When that fails it says so.
class ConnectingPanel : public core::Panel {
 protected:
  void made() override;
  void createChildren() override;

 private:
  void onLoaded() { close(); }
  void onFailed(const UserEvent& event);
  void showTexts();

  bool _hasFailed = false;
  std::string _error = "panel_connecting_error_body";
  std::shared_ptr<platform::TextField> _txtTitle, _txtBody;
  std::shared_ptr<platform::Image> _indicator, _sadPuffs;
  std::shared_ptr<core::Button> _okButton;
};

}  // namespace game
