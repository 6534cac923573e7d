#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// What was asked for needs a connection.
class OfflineAlert : public GameAlert {
 public:
  OfflineAlert() : GameAlert("OfflineAlert") {}

 protected:
  void createChildren() override;
};

// The same for the loop of generated levels.
class EglOfflineAlert : public GameAlert {
 public:
  EglOfflineAlert() : GameAlert("OfflineAlert") {}

 protected:
  void createChildren() override;
};

}  // namespace game
