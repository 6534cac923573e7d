#pragma once

#include "platform/base/Dispatcher.h"
#include "platform/base/Geometry.h"
#include "platform/base/Value.h"

namespace game {

// The world map and the quest map.
struct MapEvent {
  using Type = platform::EventType<MapEvent>;
  static constexpr Type MAP_TOP_BOUNDARY{"mapTopBoundary"};    // levelPoint: where the way ends
  static constexpr Type BUILD_HOUSE_EVENT{"buildHouseEvent"};  // levelNo
  static constexpr Type BUILD_HOUSE_COMPLETE{"buildHouseCompleteEvent"};
  static constexpr Type TRY_RELEASE_Q_ANIMAL{"MapEvent::tryReleaseQAnimal"};  // initObj: the level's result
  static constexpr Type CLEAR_PENDING_EVENTS{"MapEvent::clearPendingEvents"};
  static constexpr Type PAUSE_MAP{"MapEvent::disposeMap"};
  static constexpr Type SHOW_ARROW_ON_LEVEL{"MapEvent::showArrowOnLevel"};  // levelNo
  static constexpr Type OPEN_QUEST{"MapEvent::openQuest"};                  // initObj
  static constexpr Type ANIMAL_BEGIN_TO_ESCAPE{"MapEvent::animalBeginToEscape"};
  static constexpr Type ANIMAL_ESCAPED{"MapEvent::animalEscaped"};

  // Nobody sends these.
  static constexpr Type UPDATE_FLATTEN{"updateFlatten"};  // instantFlatten
  static constexpr Type MAP_LATEST_VISIBLE_LEVEL{"mapLatestVisibleLevel"};
  static constexpr Type BUILD_HOUSE_PREPARE_EVENT{"buildHousePrepareEvent"};  // levelNo
  static constexpr Type SCROLL_TO_NEAREST_QUEST{"MapEvent::scrollToNearestQuest"};

  bool instantFlatten = false, debug = false;
  int levelNo = 0;
  platform::Point levelPoint;  // in the sheet's units
  platform::Value initObj;
};

}  // namespace game
