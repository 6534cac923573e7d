#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Coins for having played for a while: `initObj` says how many.
class AwardCoinAlert : public GameAlert {
 public:
  AwardCoinAlert() : GameAlert("AwardCoinAlert") {}

 protected:
  void createChildren() override;
};

}  // namespace game
