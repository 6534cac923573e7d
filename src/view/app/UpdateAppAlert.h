#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Tells of a newer version, or a message of the server's: opened with UpdateApp.
class UpdateAppAlert : public GameAlert {
 public:
  UpdateAppAlert() : GameAlert("UpdateAppAlert") {}
  static const std::string& storePage();  // of this phone's system; empty when the game data name none

 protected:
  void createChildren() override;

 private:
  void addNotification(const platform::Value& notification);
};

}  // namespace game
