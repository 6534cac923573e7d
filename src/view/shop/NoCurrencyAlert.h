#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// The player has too little of the currency that `initObj` names. The level is paused meanwhile.
class NoCurrencyAlert : public GameAlert {
 public:
  NoCurrencyAlert() : GameAlert("NoCurrencyAlert") {}
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;

 private:
  void onAdd();
};

}  // namespace game
