#pragma once

#include "view/components/LevelToolTip.h"
#include "view/components/Parts.h"

namespace game {

// A level on a quest's map: won, the next one, or still locked.
class MapLevelQ : public platform::Container {
 public:
  MapLevelQ(int levelNo, int localLevelNum) : levelNo(levelNo), localLevelNum(localLevelNum) {}
  const int levelNo, localLevelNum;  // what is played, and what the player reads: from 1 in each quest

  void updateLevelStars(bool locked);

 protected:
  void made() override;

 private:
  void addStars(const Parts& parts, int count);
  void addButton(const Parts& parts, const std::string& view, const std::string& texture);
  void onPress();
  void enable() { _enabledForTouch = true; }
  void disable() { _enabledForTouch = false; }

  bool _enabledForTouch = true;  // not while a level is being opened, nor while the animal gets free
  LevelTip _toolTip;
};

}  // namespace game
