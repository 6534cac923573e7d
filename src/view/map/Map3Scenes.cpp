#include "controller/Context.h"
#include "controller/PendingDelivery.h"
#include "core/managers/SoundsManager.h"
#include "model/GameModel.h"
#include "view/map/BossEscapingView.h"
#include "view/map/BuildingHouse.h"
#include "view/map/Map3.h"
#include "view/map/MapLevel.h"

using namespace platform;

// What happens on the map after a level's first win.
namespace game {

void Map3::onBuildHouse(const MapEvent& event) {
  MapLevel* won = level(event.levelNo);
  if (!won || !won->awaitsHouse) return;
  auto show = [&](const auto& scene) {
    add(scene);
    scene->x = won->x, scene->y = won->y;
    _delivery.waitFor(scene);
    scene->playAnimation();
  };
  if (won->levelVO->mode == GameModel::BOSS_MODE) return show(make<BossEscapingView>());
  Context::soundsManager().playSound("repairHouse");
  _house = make<BuildingHouse>(event.levelNo, MapLevel::houseOf(*won->levelVO));
  show(_house);
}

void Map3::onHouseBuilt() {
  if (!_house) return;
  if (MapLevel* level = this->level(_house->level)) {
    level->awaitsHouse = false;
    level->updateLevelStars();
  }
  _house->dispose();
  _house = nullptr;
}

}  // namespace game
