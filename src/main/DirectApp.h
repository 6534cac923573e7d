#pragma once

#include "controller/GameApp.h"

namespace game {

// Goes straight to a screen as soon as the player is known:
//   ./play --screen game --level 7
//   ./play --screen widgets
//   ./play --screen map --passed 20
class DirectApp : public GameApp {
 public:
  using GameApp::GameApp;

 protected:
  void made() override;

 private:
  void onUserLoaded();
  void openScreen();
};

}  // namespace game
