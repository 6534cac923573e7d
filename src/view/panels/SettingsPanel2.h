#pragma once

namespace game {

// The player's switches.
class SettingsPanel2 {
 public:
  inline static bool ENABLE_FULL_SCREEN = false, ENABLE_LOCALES = false;  // which buttons it has
};

}  // namespace game
