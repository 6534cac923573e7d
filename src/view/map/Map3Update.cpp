#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/PendingDelivery.h"
#include "core/managers/SoundsManager.h"
#include "events/Openings.h"
#include "model/GameModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/TallStage.h"
#include "util/WideStage.h"
#include "view/map/BeaversWorking.h"
#include "view/map/Map3.h"
#include "view/map/MapAnimals.h"
#include "view/map/MapLevel.h"
#include "view/quests/QuestLevel.h"

using namespace core;
using namespace platform;

// What of the world map is shown, and which part of it.
namespace game {
namespace {

constexpr double deliveryPeriod = 0.5;
constexpr double lockHeight = 247;  // of the beavers

// Of coins and lives, which lie over the map.
double barsHeight() { return 100 + TallStage::margin(); }

bool isWon(int level) { return Context::userModel().getLevelStars(level) > 0; }

int newestLevel() {  // of all in the game data
  const auto& levels = Context::levelsModel().levels();
  return levels.empty() ? 0 : levels.rbegin()->first;
}

}  // namespace

void Map3::mapSheet(TouchSheet& sheet) {
  _sheet = &sheet;
  sheet.on<&Map3::onContentBoundsAdjusted>(ScreenEvent::CONTENT_BOUNDS_ADJUSTED, *this);
}

// The next new level when it has just opened; after another game the level that was played.
int Map3::focusLevel() {
  const UserModel& user = Context::userModel();
  int next = user.nextNewLevel(), played = user.currentLevel;
  int games = Context::gameModel().gameSessionsCounter;
  bool hasOpened = next != std::exchange(_lastNewLevel, next);
  bool hasPlayed = games != std::exchange(_games, games);
  if (hasOpened || hasPlayed) _focus = !hasOpened && 0 < played && played < TLEVELS_BEGIN ? played : next;
  return std::min(_focus, newestLevel());
}

void Map3::changeMap(const std::shared_ptr<PendingEvents>& pending, QuestPtr quest) {
  if (pending) _delivery.add(*pending);
  clear();
  int zone = MapLayout::zoneOf(quest ? quest->afterLevel : focusLevel());
  auto show = [this, zone, quest] {
    update(zone, quest);
    bool atOnce = quest || !Context::isMobile();
    _delivery.start(atOnce ? 0 : deliveryPeriod, deliveryPeriod);
  };
  load(zone, {*this, show});
}

void Map3::update(int zone, const QuestPtr& quest) {
  build(zone);
  _currentLevel = level(focusLevel());
  showLevels();
  centre();
  showMyself();
  for (const auto& gate : _quests)
    if (gate->questVO == quest) moveTo({gate->x, gate->y});
  updateMapAnimations();
  Context::tutorialsModel().registerOrigin("map", *this);
}

// The player's photo comes from the level where it stood at the last visit.
void Map3::showMyself() {
  if (!_currentLevel) return;
  int focus = _currentLevel->levelVO->number;
  std::optional<Point> from;
  if (MapLevel* last = level(std::exchange(_photoLevel, focus)); last && last != _currentLevel) {
    last->showMyself();
    from = last->myselfGlobalPos();
    last->hideMyself();
  }
  _currentLevel->showMyself(from);
}

void Map3::centre() {
  if (!_sheet || !_land) return;
  _sheet->zoomOutAndReset();
  closeWay();
  double ahead = WideStage::is() ? 100 : 0;  // so that the beavers are seen, too
  moveTo(currentLevelPos() - Point{0, ahead});
}

// When the place lies at the zone's end, the empty scroll leads on to the next zone.
void Map3::moveTo(Point place) {
  bool isEnabled = _sheet->enabled();  // not while a lesson holds it
  _sheet->enabled(true);
  _sheet->autoZoom(place);
  _sheet->enabled(isEnabled);
  machine().clock.after(0.15, {*this, [this] { _sheet->scroll({}); }});
}

// The beavers let nobody see further, unless the way goes on in the next zone.
void Map3::closeWay() {
  if (!_lock || !_lastActive) return;
  int last = _layout.lastLevel();
  bool goesOn = isWon(last) && last < std::min(Context::levelsModel().maxBatchedLevel(), newestLevel());
  double end = goesOn ? 0 : _lastActive->y;
  Point screen = AlignUtil::screenSize();
  double more = screen.x < screen.y / 2 ? 150 : 0;
  // While the land's lower end is seen, they stand below the bars on a wide stage and in the page.
  double lowest = _layout.height() - (WideStage::is() ? screen.y / scaleY - lockHeight - barsHeight()
                                                      : screen.y - (Context::isMobile() ? 0 : 60));
  _lock->x = 200;
  _lock->y = std::min(end - 150, lowest) - more;
  if (_lock->y > 0) _lock->y = std::max(_lock->y, lockHeight + barsHeight());
  _lock->visible(true);
  double top = _lock->y - lockHeight - more, land = std::clamp(top, 0.0, barsHeight());
  _sheet->topBoundaryPoint = {_lock->x * scaleX, (top - land) * scaleY};
  Context::dispatcher()->send(MapEvent::MAP_TOP_BOUNDARY, {.levelPoint = _sheet->topBoundaryPoint});
}

void Map3::updateMapAnimations() {
  if (_animals) _animals->check(_lock->y);
}

void Map3::onPause() {
  Context::soundsManager().stopSound("repairHouse");
  if (_animals) _animals->stop();
  if (_lock) _lock->visible(false);
}

// Levels up to the first one without stars may be played. Of the later ones only those in its row are seen.
void Map3::showLevels() {
  int frontier = -1;  // its row
  for (const auto& [number, level] : _levels) {
    bool isActive = frontier < 0;
    if (isActive) _lastActive = level.get();
    if (isActive && !isWon(number)) frontier = _layout.rowOf(number);
    level->visible(isActive || _layout.rowOf(number) == frontier);
    level->isActiveLevel(isActive);
    level->updateLevelStars();
    level->updateMapFriends();
  }
  for (const auto& gate : _quests) {
    gate->visible(isWon(gate->questVO->afterLevel) &&
                  gate->questVO->afterLevel < _lastActive->levelVO->number);
    gate->updateProgress();
  }
  if (frontier >= 0) showHints(frontier);
  int most = Context::levelsModel().maxBatchedLevel();
  _moreLevelsSign->visible(Context::userModel().getMaxCompletedLevel() == most &&
                           _layout.lastLevel() == most);
}

// Arrows point at the levels that the player has passed by: a later one in their row is won.
void Map3::showHints(int frontier) {
  std::vector<int> row;
  for (const auto& [number, level] : _levels)
    if (_layout.rowOf(number) == frontier) row.push_back(number);
  if (row.size() < 2 || !isWon(row.back())) return;
  for (int number : row) level(number)->showArrowHint();
}

Map3::Point Map3::currentLevelPos() const {
  return _currentLevel ? Point{_currentLevel->x, _currentLevel->y} : Point();
}

void Map3::onContentBoundsAdjusted(const ScreenEvent& event) {
  if (!std::exchange(_switching, true)) switchZone(event.vBoundsCode);
}

void Map3::switchZone(int code) {
  int newest = std::min(Context::userModel().nextNewLevel(), newestLevel());
  int zone = std::clamp(_layout.zone + code, 0, std::max(_layout.zone, MapLayout::zoneOf(newest)));
  auto end = [this] {
    _switching = false;
    _sheet->enabled(true);
  };
  if (zone == _layout.zone) {
    end();
    return _sheet->scroll({0, code * _layout.height()}, true, false);  // up to the very end
  }
  Context::root().showLoading();
  auto arrive = [this, zone, code, end] {
    update(zone);
    code < 0 ? _sheet->moveToTop() : _sheet->moveToBottom();
    end();
  };
  machine().clock.after(1, {*this, [this, zone, arrive] { load(zone, {*this, arrive}); }});
}

// The player's photo goes to the level that he has chosen.
void Map3::onLevelStart(const OpenPanelEvent& event) {
  if (_currentLevel) _currentLevel->hideMyself();
  _currentLevel = level(argsOf<LevelStart>(event.initObj).levelNum);
  if (_currentLevel) _currentLevel->showMyself();
}

void Map3::onShowArrow(const MapEvent& event) {
  if (MapLevel* level = this->level(event.levelNo)) level->showArrow();
}

}  // namespace game
