#pragma once

#include "core/ui/Screen.h"
#include "core/ui/TouchSheet.h"
#include "events/MapEvent.h"

namespace game {

class Map3;
class PendingDelivery;

// The world map, from which the player goes into a level.
class MapScreen : public core::Screen {
 public:
  // Which of its bars and buttons there are.
  inline static bool ENABLE_MAP_SCROLLER = false, ENABLE_COINS = false, ENABLE_CASH = false,
                     ENABLE_EXPERIENCE = false, ENABLE_TOTAL_SCORE = false, ENABLE_GIFTS = false,
                     ENABLE_STORY = false, ENABLE_DAILY_BONUS = false, ENABLE_PERMANENT_HELPERS = false;

  void show(const platform::Value& initObj = {}) override;
  void hide() override;
  void updateButtons() {}  // after the network came or went

 private:
  void made() override;
  void createChildren();
  void onResize();
  void onTopBoundary(const MapEvent& event);
  void onScrollComplete();

  std::shared_ptr<PendingDelivery> _delivery;
  std::shared_ptr<core::TouchSheet> _mapSheet;
  std::shared_ptr<Map3> _map;
};

}  // namespace game
