#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// A newer version of the game, or a message of the server's, as UpdateApp says.
class UpdateAppAlert : public GameAlert {
 public:
  UpdateAppAlert() : GameAlert("UpdateAppAlert") {}
  static const std::string& storePage();  // where this phone gets new versions; empty when nobody has said

 protected:
  void createChildren() override;

 private:
  void addNotification(const platform::Value& notification);
};

}  // namespace game
