#include "view/quests/QuestMap.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "events/MapEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "view/quests/MapLevelQ.h"
#include "view/quests/TrappedAnimalView.h"

using namespace platform;

namespace game {
namespace {

constexpr double ESCAPE_AFTER = 2;  // seconds

Point middle(const Rect& box) { return {box.x + box.width / 2, box.y + box.height / 2}; }

}  // namespace

void QuestMap::made() {
  Container::made();
  _ground = add(make<Container>());
  for (int slice : _quest->slices) {
    auto image = make<Image>(Context::assetsManager().getTexture("qmap_slice" + std::to_string(slice)));
    image->x = _ground->count() * image->width();
    _ground->add(image);
  }
  std::string layout = "QuestLayout" + std::to_string(_quest->number) + ".p";
  for (const auto& [number, level] : Context::levelsModel().qlevels()) {
    if (level->quid != _quest->id) continue;
    int local = int(_mapLevels.size()) + 1;
    auto button = _mapLevels[number] = add(make<MapLevelQ>(number, local));
    core::LayoutManager::position(*button, layout + std::to_string(local));
  }
  _trappedAnimal = add(make<TrappedAnimalView>(*_quest));
  Dispatcher& root = *Context::dispatcher();
  root.on<&QuestMap::onLevelChosen>(OpenPanelEvent::LEVEL_START_PANEL, *this);
  root.on<&QuestMap::onResult>(MapEvent::TRY_RELEASE_Q_ANIMAL, *this);
}

void QuestMap::onDispose() {
  Context::tutorialsModel().unregisterOrigin("questMap");
  Container::onDispose();
}

void QuestMap::update(bool awaitsResult) {
  Context::tutorialsModel().registerOrigin("questMap", *this);
  const UserModel& user = Context::userModel();
  bool locked = false;  // all levels behind the first one without stars
  for (const auto& [number, level] : _mapLevels) {
    level->updateLevelStars(locked);
    if (user.getLevelStars(number) == 0) locked = true;
  }
  auto next = _mapLevels.find(user.getNextQuestLevel(_quest->id));
  if (next != _mapLevels.end()) centre = {next->second->x, next->second->y};
  _trappedAnimal->visible(!awaitsResult && !user.isQuestCompleted(*_quest));
  if (!user.userNeverPlayedQuests()) return;
  centre = (centre + middle(_trappedAnimal->boundsInParent())) * 0.5;  // the lesson speaks of both
  auto teach = [] {
    Context::dispatcher()->send(
        TutorialEvent::TRIGGER_TUTORIAL,
        {.trigger = TutorialEvent::TUTORIAL_TRIGGER_SHOW_QUEST_MAP, .triggerValue = 0});
  };
  machine().tweens.afterFrames(1, {*this, teach});  // when the map is in its place
}

void QuestMap::addPoints(Hull& hull, const Matrix& toSpace) const {
  if (_ground) _ground->addPoints(hull, toSpace);
}

void QuestMap::onLevelChosen(const OpenPanelEvent& event) {
  auto chosen = _mapLevels.find(argsOf<LevelStart>(event.initObj).levelNum);
  if (chosen != _mapLevels.end()) centre = {chosen->second->x, chosen->second->y};
}

// The win that completes the quest sets the animal free.
void QuestMap::onResult(const MapEvent& event) {
  auto result = argsOf<LevelResult>(event.initObj);
  bool isCompleted = Context::userModel().isQuestCompleted(*_quest);
  bool isFreed = isCompleted && result.oldStars == 0 && result.ending == GameModel::END_SUCCESS;
  _trappedAnimal->visible(!isCompleted || isFreed);
  if (!isFreed) return;
  centre = middle(_trappedAnimal->boundsInParent());
  onFreed(centre);
  machine().tweens.after(ESCAPE_AFTER, {*_trappedAnimal, [this] { _trappedAnimal->escape(); }});
}

}  // namespace game
