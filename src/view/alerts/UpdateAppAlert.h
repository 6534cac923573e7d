#pragma once

#include "view/alerts/GameAlert.h"

namespace game {

// A newer version of the game, or a message of the server's, as UpdateApp says.
class UpdateAppAlert : public GameAlert {
 public:
  UpdateAppAlert() : GameAlert("UpdateAppAlert") {}

 protected:
  void createChildren() override;

 private:
  void addNotification(const platform::Value& notification);
};

}  // namespace game
