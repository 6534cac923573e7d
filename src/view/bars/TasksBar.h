#pragma once

#include "events/ScoreEvent.h"
#include "platform/display/Container.h"

namespace game {

// The level's goals. What is collected flies here, and counts when it lands.
class TasksBar : public platform::Container {
 public:
  inline static double flyingDelay = 0;  // of the next item
  inline static int prevTaskTarget = 0;

 protected:
  void made() override;
};

}  // namespace game
