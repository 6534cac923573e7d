#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// The level stands until the player goes on.
class PausedGameAlert : public GameAlert {
 public:
  PausedGameAlert() : GameAlert("PausedGameAlert") {}

 protected:
  void createChildren() override;
};

}  // namespace game
