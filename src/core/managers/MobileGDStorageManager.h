#pragma once

#include "core/managers/Storage.h"

namespace core {

// The last game data that was downloaded, kept apart because it is large and seldom changes.
class MobileGDStorageManager : public Storage {
 public:
  using Storage::Storage;

  platform::Value soGameData() const { return data()["gameData"]; }  // undefined when there is none
  void soGameData(platform::Value gameData) {
    if (gameData.same(data()["gameData"])) return;
    data().set("gameData", std::move(gameData));
    flushData();
  }
};

}  // namespace core
