#pragma once

#include <deque>

#include "platform/base/Dispatcher.h"

namespace game {

// What a level leaves for the map to send, one event after the other, each while no panel is open:
//   initObj.set("pendingEvents", pending);  // of "mapScreen" and "qmapScreen"
struct PendingEvents : platform::Object {
  std::deque<platform::Later> events;
};

}  // namespace game
