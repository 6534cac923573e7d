#pragma once

#include <algorithm>
#include <string_view>

namespace game {

// Which advert brings which booster. The game gives it at once, and the server adds it to the player's
// account.
struct AdvertBooster {
  std::string_view advert, booster;
};
constexpr AdvertBooster ADVERT_BOOSTERS[] = {
    {"addRowColumn", "stripes"}, {"addWrap", "wraps"}, {"addExtraMoves", "movesBonus"}};

constexpr std::string_view advertFor(std::string_view booster) {  // empty when there is none
  auto found = std::ranges::find(ADVERT_BOOSTERS, booster, &AdvertBooster::booster);
  return found == std::end(ADVERT_BOOSTERS) ? std::string_view() : found->advert;
}

}  // namespace game
