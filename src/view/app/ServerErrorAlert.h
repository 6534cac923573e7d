#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Something on the way to the server went wrong, as ServerError says.
class ServerErrorAlert : public GameAlert {
 public:
  ServerErrorAlert() : GameAlert("ServerErrorAlert") {}

 protected:
  void createChildren() override;

 private:
  void onOk();
};

}  // namespace game
