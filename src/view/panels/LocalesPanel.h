#pragma once

#include <string>
#include <vector>

namespace game {

// The choice of the game's language.
class LocalesPanel {
 public:
  inline static std::vector<std::string> SUPPORTED_LOCALES;  // in the order in which they are offered
};

}  // namespace game
