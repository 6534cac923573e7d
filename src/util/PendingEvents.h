#pragma once

#include <deque>
#include <optional>

#include "platform/base/Dispatcher.h"

namespace game {

// What a level leaves for the map to tell, one after the other, in this order:
//   initObj.set("pendingEvents", pending);  // of "mapScreen" and "qmapScreen"
struct PendingEvents : platform::Object {
  std::deque<platform::Later> result;     // before anything else can happen there
  std::deque<platform::Later> events;     // whatever came of it
  std::deque<int> houses;                 // to be built, of these levels
  std::optional<platform::Later> lesson;  // leads on to the next level
};

}  // namespace game
