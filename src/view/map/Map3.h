#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/ui/TouchSheet.h"
#include "events/MapEvent.h"
#include "events/OpenPanelEvent.h"
#include "model/vos/QuestVO.h"
#include "util/PendingEvents.h"
#include "util/ScreenAssets.h"
#include "view/map/MapLayout.h"

namespace game {

class BeaversWorking;
class BuildingHouse;
class MapAnimals;
class MapLevel;
class PendingDelivery;
class QuestLevel;

// The world map, one zone of it at a time: the land, the levels and what lives there. It lies in a sheet,
// which moves it; at the land's ends another zone follows.
class Map3 : public platform::Container {
 public:
  using Point = platform::Point;
  using QuestPtr = std::shared_ptr<QuestVO>;

  // Not the zones that are shown (MapLayout), but levels whose houses look alike.
  struct Zone {
    int min = 0, max = 0;  // both included
  };
  static const std::map<int, Zone> ZONES;       // by number, from 1 (Map3Zones.cpp)
  static const std::map<int, int> ZONE_TO_PH;   // the picture of a zone's houses
  inline static bool ENABLE_ANIMATIONS = true;  // little animals walk there

  // `delivery` tells on this map what the last level has left.
  explicit Map3(PendingDelivery& delivery) : _delivery(delivery) {}

  // The sheet that the map was put into.
  void mapSheet(core::TouchSheet& sheet);

  // Loads missing pictures, builds the zone anew and shows where the player is, or a quest's gate. Then
  // `pending` is told, after what still waits from earlier visits.
  void changeMap(const std::shared_ptr<PendingEvents>& pending = nullptr, QuestPtr quest = nullptr);
  void updateMapAnimations();  // whenever the sheet has come to rest
  void centre();               // whenever the sheet has a new size
  // The sheet has met an end: 1 = the top, later levels follow; -1 = the bottom.
  void onContentBoundsAdjusted(const core::ScreenEvent& event);

  int lowLimit() const { return _layout.lowLimit; }  // the levels shown, both included
  int highLimit() const { return _layout.highLimit; }
  Point currentLevelPos() const;  // in the map's units

  void addPoints(platform::Hull& hull, const platform::Matrix& toSpace) const override;  // the land's alone

 protected:
  void made() override;
  void onDispose() override;

 private:
  // The zone's contents (Map3.cpp).
  void load(int zone, platform::Call<> then);
  void build(int zone);
  void clear();
  void addLand();
  void addLevels();
  void addQuests();
  void addMoreLevelsSign();

  // What of the zone is shown (Map3Update.cpp).
  static int focusLevel();
  void update(int zone, const QuestPtr& quest = nullptr);
  void showLevels();
  void showHints(int frontier);
  void showMyself();
  void moveTo(Point place);
  void closeWay();
  void switchZone(int code);
  void onLevelStart(const OpenPanelEvent& event);
  void onShowArrow(const MapEvent& event);

  // After a level's first win (Map3Scenes.cpp).
  void onBuildHouse(const MapEvent& event);
  void onHouseBuilt();

  void onPause();
  MapLevel* level(int number) const;  // null when it isn't in this zone

  // When the map was last shown: the next level to be won, how many games had been played, the level in the
  // middle, and the level with the player's photo.
  inline static int _lastNewLevel = 0, _games = 0, _focus = 0, _photoLevel = 0;

  PendingDelivery& _delivery;
  ScreenAssets _assets;
  core::TouchSheet* _sheet = nullptr;
  MapLayout _layout;
  std::shared_ptr<Container> _land, _lights, _places, _marks, _moreLevelsSign;
  std::map<int, std::shared_ptr<MapLevel>> _levels;
  std::vector<std::shared_ptr<QuestLevel>> _quests;
  std::shared_ptr<MapAnimals> _animals;
  std::shared_ptr<BeaversWorking> _lock;  // above the last level that may be played
  MapLevel *_currentLevel = nullptr, *_lastActive = nullptr;
  std::shared_ptr<BuildingHouse> _house;
  bool _switching = false;
};

}  // namespace game
