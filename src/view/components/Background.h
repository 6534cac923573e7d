#pragma once

#include "platform/base/Value.h"

namespace game {

// The picture behind a level's board.
class Background {
 public:
  inline static platform::Value BACKGROUNDS;  // pairs of last level and picture, in rising order
  static int getBackgroundForLevel(int levelNo) {
    for (const platform::Value& row : BACKGROUNDS.items())
      if (levelNo <= row[0].whole()) return row[1].whole(1);
    return 1;
  }
};

}  // namespace game
