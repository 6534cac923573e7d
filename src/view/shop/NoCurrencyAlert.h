#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Too little of a currency, which `initObj` names. The level stands while this is open.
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
