#pragma once

#include <string>

namespace game {

// A player's name without the signs that the game's font lacks. When nothing is left, the owl's name.
std::string readableName(const std::string& name);

}  // namespace game
