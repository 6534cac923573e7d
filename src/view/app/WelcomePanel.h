#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"

namespace game {

// Invites a guest to sign in at the social network.
class WelcomePanel : public core::Panel {
 protected:
  void createChildren() override;

 private:
  void leave(bool toSignIn);

  std::shared_ptr<core::Button> _loginButton, _missOutButton;
};

}  // namespace game
