#pragma once

#include "controller/GameApp.h"
#include "platform/display/Image.h"
#include "view/game/Game.h"

namespace game {

// One level by itself, to look at and to play:
//   ./play --screen game --level 7
class LevelScene : public GameApp {
 public:
  using GameApp::GameApp;

 protected:
  void startLoading() override;
  void onDispose() override;

 private:
  void loadAtlases();
  void start();
  void play();
  void place();

  std::shared_ptr<platform::Image> _background;
  std::shared_ptr<Game> _view;
};

}  // namespace game
