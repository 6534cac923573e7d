#pragma once

#include <string>
#include <vector>

#include "core/managers/AssetsManager.h"

namespace game {

// Loads what a screen lacks, behind closed clouds:
//   if (!_assets.ready(SetupMap::storyAtlases(), {}, {*this, [this] { show(initObj); }}, toMap)) return;
class ScreenAssets {
 public:
  explicit ScreenAssets(int rounds = 3) : _most(rounds) {}

  // Whether all is loaded. If not, `again` runs when it is. After the last failed round an alert says so, and
  // `back` leads the player to where he was; without `back`, the alert's button tries again. A `fatalError`
  // ends the game instead.
  bool ready(const std::vector<core::AtlasRecord>& atlases, const std::vector<std::string>& pictures,
             platform::Call<> again, platform::Call<> back = {}, std::string type = "simpleError");

 private:
  int _most, _rounds = 0;
};

}  // namespace game
