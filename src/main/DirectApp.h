#pragma once

#include "controller/GameApp.h"

namespace game {

// Goes straight to a screen as soon as the player is known:
//   ./play --screen game --level 7
//   ./play --screen widgets
//   ./play --screen map --passed 20
//   ./play --screen game --level 60 --panel movesBlowAlert
//   ./play --screen map --panel addCurrencyPanel --with '"coins"' --sale 1
class DirectApp : public GameApp {
 public:
  using GameApp::GameApp;

  void begin() override;
  bool isReady() const { return _isReady; }  // the screen is there, with its panel

 protected:
  void made() override;

 private:
  void onUserLoaded();
  void openScreen();
  void awaitScreen();
  void openPanel();

  bool _isReady = false;
};

}  // namespace game
