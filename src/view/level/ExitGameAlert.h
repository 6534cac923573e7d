#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Whether the player really wants to leave the level, which is paused meanwhile.
class ExitGameAlert : public GameAlert {
 public:
  ExitGameAlert() : GameAlert("ExitGameAlert") {}

 protected:
  void createChildren() override;

 private:
  void onExit();
};

}  // namespace game
