#pragma once

#include "events/OpenPanelEvent.h"
#include "events/Openings.h"

namespace game {

// Opens a level's start panel; without a life, what brings one.
void openLevel(const LevelStart& level,
               const OpenPanelEvent::Type& panel = OpenPanelEvent::LEVEL_START_PANEL);

}  // namespace game
