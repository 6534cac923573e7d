#include "view/screens/MapScreen.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/utils/AlignUtil.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/device/Window.h"
#include "view/components/Map3.h"

using namespace core;
using namespace platform;

namespace game {

void MapScreen::made() {
  Screen::made();
  _delivery = make<PendingDelivery>();
}

void MapScreen::show(const Value& initObj) {
  Screen::show(initObj);
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  if (!created) createChildren();
  UserModel& user = Context::userModel();
  _map->changeMap(initObj["pendingEvents"].object<PendingEvents>(),
                  initObj["backFromQuest"].boolean() ? user.currentQuest : nullptr);
  user.currentQuest = nullptr;
  Context::soundsMap().updateMusic();
}

void MapScreen::createChildren() {
  _map = make<Map3>(*_delivery);
  _mapSheet = add(make<TouchSheet>(_map, AlignUtil::stageRect()));
  _mapSheet->lockZoom(true);
  _map->mapSheet(*_mapSheet);
  _mapSheet->on<&MapScreen::onScrollComplete>(TouchSheet::COMPLETE, *this);
  GameApp& root = Context::root();
  root.on<&MapScreen::onTopBoundary>(MapEvent::MAP_TOP_BOUNDARY, *this);
  root.on<&MapScreen::onResize>(ScreenEvent::RESIZE, *this);
  created = true;
}

void MapScreen::onTopBoundary(const MapEvent& event) {
  if (created) _mapSheet->topBoundaryPoint = event.levelPoint;
}

void MapScreen::onScrollComplete() { _map->updateMapAnimations(); }

void MapScreen::onResize() {
  if (!created) return;
  _mapSheet->viewport(AlignUtil::stageRect());
  _map->centre();
}

void MapScreen::hide() {
  Screen::hide();
  if (LoadController::LOADING_POLICY != LoadController::LOAD_AND_UNLOAD) return;
  removeAll(true);
  created = false;
}

}  // namespace game
