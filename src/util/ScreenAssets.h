#pragma once

#include <string>
#include <vector>

#include "core/managers/AssetsManager.h"

namespace game {

// Loads what a screen lacks, behind closed clouds:
//   if (!_assets.ready(SetupMap::storyAtlases(), {}, {*this, [this] { show(initObj); }}, toMap)) return;
class ScreenAssets {
 public:
  // Whether all is there. If not, `again` runs when it has come. What hasn't come after three rounds isn't
  // waited for: `back` leads the player to where he was, and he is told. Without a way back he may try again.
  bool ready(const std::vector<core::AtlasRecord>& atlases, const std::vector<std::string>& pictures,
             platform::Call<> again, platform::Call<> back = {});

 private:
  int _rounds = 0;
};

}  // namespace game
