#pragma once

#include <memory>
#include <vector>

#include "platform/display/Container.h"

namespace game {

class HelpersBar;

// What a level shows beside its board, unless it is a duel: then there are two DuelBars. The game screen
// makes it when the level starts, and ends it with the level.
class LevelBars : public platform::Owner {
 public:
  explicit LevelBars(platform::Container& screen) : _screen(screen) {}

 protected:
  void made() override;
  void onDispose() override;

 private:
  template <class T>
  T& add(std::shared_ptr<T> bar, platform::Container& holder, const char* place, int index = -1);
  void placeHelpers();

  platform::Container& _screen;
  HelpersBar* _helpers = nullptr;
  std::vector<std::shared_ptr<platform::Node>> _all;
};

}  // namespace game
