#pragma once

#include <string>

namespace game {

// A player's name without the signs that the game has no letters for. When none are left, it's an owl's.
std::string readableName(const std::string& name);

}  // namespace game
