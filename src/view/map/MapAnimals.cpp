#include "view/map/MapAnimals.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/utils/AlignUtil.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/Split.h"

using namespace platform;

namespace game {
namespace {

constexpr double margin = 150, checkDelay = 0.1;

}  // namespace

void MapAnimals::made() {
  Container::made();
  touchable = false;
  for (const auto& [number, level] : _layout.levels) add(level->sliceAnim, _layout.rowOf(number));
  for (const auto& quest : Context::levelsModel().quests())
    if (_layout.levels.contains(quest->afterLevel))
      add(quest->sliceAnim, _layout.rowOf(quest->afterLevel) + 1, quest);
  std::ranges::stable_sort(_animals, {}, [](const auto& animal) { return animal->vo->zOrder; });
  for (const auto& animal : _animals) Container::add(animal);
}

void MapAnimals::add(const std::string& ids, int row, const std::shared_ptr<QuestVO>& quest) {
  const auto& records = Context::levelsModel().animations();
  for (std::string_view id : split(ids, ','))
    if (auto record = records.find(std::string(id)); record != records.end())
      _animals.push_back(make<MapAnimation2>(record->second, Point{0, _layout.topOf(row)}, quest));
}

void MapAnimals::check(double top) {
  machine().clock.cancel(_check);
  _check = machine().clock.after(checkDelay, {*this, [this, top] { wake(top); }});
}

void MapAnimals::wake(double top) {
  double height = core::AlignUtil::screenSize().y;
  for (const auto& animal : _animals) {
    Point place = animal->place();
    double y = toStage(place).y;
    bool isNear = -margin <= y && y <= height + margin && place.y >= top;
    bool lives = isNear && (!animal->quest || Context::userModel().isQuestCompleted(*animal->quest));
    animal->visible(lives);
    lives ? animal->enabled() : animal->disabled();
  }
}

void MapAnimals::stop() {
  machine().clock.cancel(_check);
  for (const auto& animal : _animals) {
    animal->disabled();
    animal->visible(false);
  }
}

}  // namespace game
