#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Whether the player really wants to leave his account.
class LogoutAlert : public GameAlert {
 public:
  LogoutAlert() : GameAlert("LogoutAlert") {}

 protected:
  void createChildren() override;
};

}  // namespace game
