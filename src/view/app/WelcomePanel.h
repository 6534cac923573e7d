#pragma once

#include "core/ui/Panel.h"

namespace game {

// Invites a guest to sign in at the social network.
class WelcomePanel : public core::Panel {
 protected:
  void createChildren() override;
};

}  // namespace game
