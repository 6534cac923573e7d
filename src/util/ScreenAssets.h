#pragma once

#include <string>
#include <vector>

#include "core/managers/AssetsManager.h"

namespace game {

// Loads what a screen lacks, behind closed clouds:
//   if (!_assets.ready(SetupMap::storyAtlases(), {}, {*this, [this] { show(initObj); }})) return;
class ScreenAssets {
 public:
  // Whether all is there. If not, `again` runs when it has come, for three rounds. After those the player is
  // told, and goes back to the map.
  bool ready(const std::vector<core::AtlasRecord>& atlases, const std::vector<std::string>& pictures,
             platform::Call<> again);
  void forget() { _rounds = 0; }  // the screen is hidden

 private:
  int _rounds = 0;
};

}  // namespace game
