#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The player's cash, and a button that sells more.
class CashBar : public platform::Container {
 protected:
  void made() override;

 private:
  void update();

  std::shared_ptr<platform::TextField> _txtCash;
};

}  // namespace game
