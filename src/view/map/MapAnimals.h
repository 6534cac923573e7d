#pragma once

#include "platform/display/Container.h"
#include "platform/time/Clock.h"
#include "view/map/MapAnimation2.h"
#include "view/map/MapLayout.h"

namespace game {

// All little animals of a zone of the map. Only those near the screen live.
class MapAnimals : public platform::Container {
 public:
  explicit MapAnimals(const MapLayout& layout) : _layout(layout) {}

  // Wakes the animals near the screen and below `top` (in the map's units), a moment later: the map may
  // still move.
  void check(double top);
  void stop();

 protected:
  void made() override;

 private:
  void add(const std::string& ids, int row, const std::shared_ptr<QuestVO>& quest = nullptr);
  void wake(double top);

  const MapLayout& _layout;
  std::vector<std::shared_ptr<MapAnimation2>> _animals;
  platform::Clock::Id _check = 0;
};

}  // namespace game
