#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// A fuse has burnt down: it can still be put out, for coins.
class MovesBlowAlert : public GameAlert {
 public:
  MovesBlowAlert() : GameAlert("MovesBlowAlert") {}

 protected:
  void createChildren() override;

 private:
  void onNeutralize();
  void onEnd();
};

}  // namespace game
