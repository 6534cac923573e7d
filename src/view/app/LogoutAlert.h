#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Asks whether the player really wants to sign out.
class LogoutAlert : public GameAlert {
 public:
  LogoutAlert() : GameAlert("LogoutAlert") {}

 protected:
  void createChildren() override;
};

}  // namespace game
