#pragma once

#include <memory>

#include "platform/Machine.h"
#include "util/PendingEvents.h"

namespace game {

// Sends what a level has left for the map, one event after the other, each while no panel is open. It goes on
// when the map is left, and when it is built anew.
class PendingDelivery : public platform::Owner {
 public:
  // Seconds until the first one, and between two looks. Without events the present ones go on.
  void start(std::shared_ptr<PendingEvents> events, double delay, double period);
  void stop();  // the rest is dropped

 protected:
  void made() override;

 private:
  void deliver();

  std::shared_ptr<PendingEvents> _events;
  platform::Clock::Id _timer = 0;
};

}  // namespace game
