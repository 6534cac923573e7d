#pragma once

#include "core/ui/Screen.h"
#include "core/ui/TouchSheet.h"
#include "events/MapEvent.h"
#include "util/ScreenAssets.h"
#include "view/map/MapGreeting.h"

namespace game {

class Map3;
class MapControls;
class MapScroller;
class PendingDelivery;

// The world map, the game's home: from here the player goes into a level, and everywhere else. `initObj` may
// have the `pendingEvents` of a level, and `backFromQuest`.
class MapScreen : public core::Screen {
 public:
  // Which bars and buttons there are.
  inline static bool ENABLE_MAP_SCROLLER = false, ENABLE_COINS = true, ENABLE_CASH = false,
                     ENABLE_EXPERIENCE = false, ENABLE_TOTAL_SCORE = false, ENABLE_GIFTS = true,
                     ENABLE_STORY = true, ENABLE_PERMANENT_HELPERS = false, ENABLE_DEAL = true,
                     ENABLE_MORE_GAMES = true;

  inline static MapScreen* inst = nullptr;

  void show(const platform::Value& initObj = {}) override;
  void hide() override;
  void updateButtons();  // also after the network came or went
  Node* hitTest(platform::Point local) override;
  // Null while the map isn't built.
  const std::shared_ptr<core::TouchSheet>& mapTouchSheet() const { return _mapSheet; }
  std::shared_ptr<Node> coinsBar() const;
  std::shared_ptr<Node> livesBar() const;

 protected:
  void made() override;
  void onDispose() override;

 private:
  void createChildren();
  void removeChildren();
  void greet();
  static void startLesson();
  void onResize();
  void onScrollComplete();
  void refresh();
  void onLocaleChange();

  std::shared_ptr<PendingDelivery> _delivery;
  std::shared_ptr<core::TouchSheet> _mapSheet;
  std::shared_ptr<Map3> _map;
  std::shared_ptr<MapScroller> _mapScroller;
  std::shared_ptr<MapControls> _controls;
  MapGreeting _greeting;
  ScreenAssets _assets;
};

}  // namespace game
