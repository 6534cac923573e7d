#pragma once

#include <deque>
#include <optional>

#include "platform/base/Dispatcher.h"

namespace game {

// What a level leaves for the map to tell, one after the other, in this order:
//   initObj.set("pendingEvents", pending);  // of "mapScreen" and "qmapScreen"
struct PendingEvents : platform::Object {
  std::deque<platform::Later> result;     // how the level has ended; until then the map takes no touches
  std::deque<platform::Later> events;     // panels and scenes that follow from it
  std::deque<int> houses;                 // levels whose houses are to be built
  std::optional<platform::Later> lesson;  // about the next level
};

}  // namespace game
