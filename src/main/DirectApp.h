#pragma once

#include "controller/GameApp.h"

namespace game {

// Goes straight to a screen as soon as the player is known:
//   ./play --screen game --level 7
//   ./play --screen widgets
//   ./play --screen map --passed 20
//   ./play --screen game --level 60 --panel movesBlowAlert --wait 9
//   ./play --screen map --panel addCurrencyPanel --with '"coins"' --sale 1
class DirectApp : public GameApp {
 public:
  using GameApp::GameApp;

  void begin() override;

 protected:
  void made() override;

 private:
  void onUserLoaded();
  void openScreen();
  void openPanel();
};

}  // namespace game
