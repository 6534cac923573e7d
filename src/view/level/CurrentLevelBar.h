#pragma once

#include "platform/display/Container.h"

namespace game {

// The level's number and its kind, on the page.
class CurrentLevelBar : public platform::Container {
 protected:
  void made() override;
};

}  // namespace game
