#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Tells what went wrong with the server or the loading: opened with ServerError.
class ServerErrorAlert : public GameAlert {
 public:
  ServerErrorAlert() : GameAlert("ServerErrorAlert") {}

 protected:
  void createChildren() override;

 private:
  void onOk();
};

}  // namespace game
