#pragma once

#include <map>

namespace game {

// The world map.
class Map3 {
 public:
  struct Zone {
    int min = 0, max = 0;  // levels, both included
  };
  inline static std::map<int, Zone> ZONES;       // by number, from 1
  inline static std::map<int, int> ZONE_TO_PH;   // the picture of a zone's houses
  inline static bool ENABLE_ANIMATIONS = false;  // little animals walk there
};

}  // namespace game
