#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "model/GameModel.h"
#include "view/components/BossEscapingView.h"
#include "view/components/BuildingHouse.h"
#include "view/components/Map3.h"
#include "view/components/MapLevel.h"

using namespace platform;

// What happens on the map after a level's first win.
namespace game {

void Map3::onPrepareHouse(const MapEvent& event) {
  if (_house) _house->dispose();
  _house = nullptr;
  _boss = nullptr;
  MapLevel* won = level(event.levelNo);
  if (!won || !won->awaitsHouse) return;
  if (won->levelVO->mode == GameModel::BOSS_MODE)
    _boss = add(make<BossEscapingView>());
  else
    _house = add(make<BuildingHouse>(event.levelNo, MapLevel::houseOf(*won->levelVO)));
  Container& scene = _boss ? static_cast<Container&>(*_boss) : *_house;
  scene.x = won->x, scene.y = won->y;
}

void Map3::onBuildHouse() {
  if (_house) {
    Context::soundsManager().playSound("repairHouse");
    _house->playAnimation();
  }
  if (_boss) _boss->playAnimation();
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
