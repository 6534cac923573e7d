#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Says that the game needs a connection for what the player has pressed.
class OfflineAlert : public GameAlert {
 public:
  OfflineAlert() : GameAlert("OfflineAlert") {}

 protected:
  void createChildren() override;
};

// The same for the endless levels.
class EglOfflineAlert : public GameAlert {
 public:
  EglOfflineAlert() : GameAlert("OfflineAlert") {}

 protected:
  void createChildren() override;
};

}  // namespace game
