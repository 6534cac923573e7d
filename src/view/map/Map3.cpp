#include "view/map/Map3.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/PendingDelivery.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "view/map/BeaversWorking.h"
#include "view/map/BuildingHouse.h"
#include "view/map/MapAnimals.h"
#include "view/map/MapLevel.h"
#include "view/parts/Parts.h"
#include "view/quests/QuestLevel.h"

using namespace core;
using namespace platform;

namespace game {

void Map3::made() {
  Container::made();
  Dispatcher& root = *Context::dispatcher();
  root.on<&Map3::onLevelStart>(OpenPanelEvent::LEVEL_START_PANEL, *this);
  root.on<&Map3::onShowArrow>(MapEvent::SHOW_ARROW_ON_LEVEL, *this);
  root.on<&Map3::onBuildHouse>(MapEvent::BUILD_HOUSE_EVENT, *this);
  root.on<&Map3::onHouseBuilt>(MapEvent::BUILD_HOUSE_COMPLETE, *this);
  root.on<&Map3::onPause>(MapEvent::PAUSE_MAP, *this);
}

void Map3::onDispose() {
  if (Context::hasInstance()) Context::tutorialsModel().unregisterOrigin("map");
  Container::onDispose();
}

// What stands outside of the land can't be scrolled to.
void Map3::addPoints(Hull& hull, const Matrix& toSpace) const {
  if (_land) _land->addPoints(hull, toSpace);
}

// Only the shown zone's land stays in memory.
void Map3::load(int zone, Call<> then) {
  SetupMap::Atlases needed = MapLayout(Context::levelsModel(), zone).atlases(),
                    unused = SetupMap::mapSlices();
  std::erase_if(unused, [&](const AtlasRecord& atlas) {
    return std::ranges::find(needed, atlas.name, &AtlasRecord::name) != needed.end();
  });
  std::ranges::copy(SetupMap::mapAtlases(), std::back_inserter(needed));
  Context::assetsManager().removeAtlases(unused);
  if (!_assets.ready(needed, {}, {*this, [this, zone, then] { load(zone, then); }})) return;
  Context::setupMap().onCommonAtlasLoaded();
  Context::root().hideLoading();
  then();
}

void Map3::clear() {
  removeAll(true);
  _levels.clear();
  _quests.clear();
  _currentLevel = _lastActive = nullptr;
  _land = _lights = _places = _marks = _moreLevelsSign = nullptr;
  _animals = nullptr;
  _lock = nullptr;
  _house = nullptr;
}

void Map3::build(int zone) {
  clear();
  _layout = MapLayout(Context::levelsModel(), zone);
  addLand();
  _lights = add(make<Container>());
  _places = add(make<Container>());
  _places->name = "levels";
  if (ENABLE_ANIMATIONS) {
    _animals = add(make<MapAnimals>(_layout));
    _lock = add(make<BeaversWorking>());
    _lock->scaleX = _lock->scaleY = 1.3;
  }
  _marks = add(make<Container>());
  _lights->touchable = _marks->touchable = false;
  addLevels();
  addQuests();
  addMoreLevelsSign();
}

void Map3::addLand() {
  _land = add(make<Container>());
  for (size_t row = 0; row < _layout.slices.size(); ++row) {
    std::string name = "map_slice" + std::to_string(_layout.slices[row]);
    auto slice = _land->add(make<Image>(Context::assetsManager().getTexture(name)));
    slice->width(MapLayout::MAP_TILE_WIDTH);
    slice->height(MapLayout::MAP_TILE_HEIGHT);
    slice->y = _layout.topOf(int(row));
  }
}

void Map3::addLevels() {
  for (const auto& [number, levelVO] : _layout.levels) {
    auto level = _places->add(make<MapLevel>(levelVO, *_lights, *_marks));
    Point place = _layout.placeOf(number);
    level->x = place.x, level->y = place.y;
    level->awaitsHouse = _delivery.awaitsHouse(number) && Context::userModel().getLevelStars(number) > 0;
    _levels[number] = level;
  }
}

void Map3::addQuests() {
  for (const auto& quest : Context::levelsModel().quests()) {
    if (!_layout.levels.contains(quest->afterLevel)) continue;
    auto gate = _places->add(make<QuestLevel>(quest));
    Point place = _layout.gateOf(*quest);
    gate->x = place.x, gate->y = place.y;
    _quests.push_back(gate);
  }
}

void Map3::addMoreLevelsSign() {
  _moreLevelsSign = add(make<Container>());
  _moreLevelsSign->touchable = false;
  _moreLevelsSign->x = 720, _moreLevelsSign->y = 690;
  Parts parts(*_moreLevelsSign, "MoreLevelsSoon");
  parts.picture("support", "moreLevelsSoon");
  parts.text("label", Context::langManager().getLang("label_more_levels_soon"));
  parts.text("labelDate", Context::levelsModel().batchedLevelsReleaseDate());
}

MapLevel* Map3::level(int number) const {
  auto found = _levels.find(number);
  return found == _levels.end() ? nullptr : found->second.get();
}

}  // namespace game
