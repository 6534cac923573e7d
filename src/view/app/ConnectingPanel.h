#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "events/UserEvent.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

// Shows that the player is being signed in at the social network, or that it has failed.
class ConnectingPanel : public core::Panel {
 protected:
  void createChildren() override;

 private:
  void onLoaded() { close(); }
  void onFailed(const UserEvent& event);

  std::shared_ptr<platform::TextField> _txtTitle, _txtBody;
  std::shared_ptr<platform::Image> _indicator, _sadPuffs;
  std::shared_ptr<core::Button> _okButton;
};

}  // namespace game
