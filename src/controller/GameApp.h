#pragma once

#include "platform/display/Container.h"
#include "platform/display/WindowStage.h"

namespace game {

// The root of the display tree, and the dispatcher of all the game's events. On its stage it brings the game
// to life.
class GameApp : public platform::Container {
 public:
  explicit GameApp(platform::WindowStage& nativeStage) : nativeStage(nativeStage) {}
  platform::WindowStage& nativeStage;

 protected:
  void made() override;
  void onDispose() override;
  virtual void startLoading() {}

 private:
  void onStage();
};

}  // namespace game
