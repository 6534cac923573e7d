#include "controller/GameApp.h"

#include "controller/Context.h"

using namespace platform;

namespace game {

void GameApp::made() {
  Container::made();
  on<&GameApp::onStage>(ADDED_TO_STAGE, *this);
}

void GameApp::onStage() {
  if (Context::hasInstance()) return;
  Context::create(*this);
  startLoading();
}

void GameApp::onDispose() {
  Context::end();
  Container::onDispose();
}

}  // namespace game
