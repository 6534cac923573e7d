#include "view/map/Map3.h"

namespace game {

const std::map<int, Map3::Zone> Map3::ZONES = [] {
  std::map<int, Zone> zones;
  int lastLevel = 0;
  for (auto [count, levels] : {std::pair{1, 10},
                               {8, 20},
                               {1, 30},
                               {1, 25},
                               {2, 30},
                               {1, 35},
                               {2, 40},
                               {1, 30},
                               {1, 70},
                               {36, 50},
                               {5, 100},
                               {11, 200}})
    for (int i = 0; i < count; ++i, lastLevel += levels)
      zones[int(zones.size()) + 1] = {lastLevel + 1, lastLevel + levels};
  zones[1001] = {10001, 11000};  // quests
  return zones;
}();

const std::map<int, int> Map3::ZONE_TO_PH = [] {
  std::vector<int> houses = {8, 2, 7, 10, 4, 5, 9, 3, 6, 1, 21, 22, 23, 24, 25, 26, 27, 28};
  std::vector<int> first(houses.begin(), houses.begin() + 10);
  for (int house = 31; house <= 59; ++house) houses.push_back(house);
  houses.insert(houses.end(), {53, 21, 49, 61, 62, 46, 63, 53, 64, 65, 66, 67, 68});
  houses.insert(houses.end(), first.begin(), first.end());
  std::map<int, int> pictures;
  for (int house : houses) pictures[int(pictures.size()) + 1] = house;
  return pictures;
}();

}  // namespace game
