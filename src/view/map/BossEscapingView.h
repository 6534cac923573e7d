#pragma once

#include "platform/display/Container.h"

namespace game {

// The beaten boss flies away over the map, and is gone.
class BossEscapingView : public platform::Container {
 public:
  void playAnimation();
};

}  // namespace game
