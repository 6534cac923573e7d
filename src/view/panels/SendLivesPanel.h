#pragma once

#include "core/ui/Panel.h"

namespace game {

// Lives for friends.
class SendLivesPanel : public core::Panel {
 public:
  static bool shouldDisplay();  // after the level that has just ended
};

}  // namespace game
