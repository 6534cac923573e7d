#pragma once

#include "view/map/LevelToolTip.h"
#include "view/parts/Parts.h"

namespace game {

// A level on a quest's map: won, the next one, or still locked.
class MapLevelQ : public platform::Container {
 public:
  MapLevelQ(int levelNo, int localLevelNum) : levelNo(levelNo), localLevelNum(localLevelNum) {
    name = "questLevel" + std::to_string(localLevelNum);
  }
  const int levelNo, localLevelNum;  // what is played, and what the player reads: from 1 in each quest

  void updateLevelStars(bool locked);

 private:
  void addStars(const Parts& parts, int count);
  void addButton(const Parts& parts, const std::string& view, const std::string& texture);
  void onPress();

  LevelTip _toolTip;
};

}  // namespace game
