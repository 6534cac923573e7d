#include "server/Residents.h"

#include <algorithm>

namespace game {

const Resident* findResident(std::string_view id) {
  auto found =
      std::ranges::find(residents, id, [](const Resident& each) { return std::string_view(each.id); });
  return found == std::end(residents) ? nullptr : found;
}

Player asPlayer(const Resident& resident) {
  Player player;
  player.id = resident.id;
  player.username = resident.name;
  player.country = resident.country;
  player.isGuest = false;
  for (int level = 1; level <= resident.wins; ++level) {
    int luck = (resident.wins * 37 + level * 101) % 100;
    player.levels[level] = {.score = 9000 + 130 * luck, .stars = 1 + luck / 34};
  }
  return player;
}

}  // namespace game
