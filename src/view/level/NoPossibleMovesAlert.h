#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// No swap is left on the board, and a shuffle costs something.
class NoPossibleMovesAlert : public GameAlert {
 public:
  NoPossibleMovesAlert() : GameAlert("NoPossibleMovesAlert") {}

 protected:
  void createChildren() override;

 private:
  void onShuffle();
  void onEnd();
};

}  // namespace game
