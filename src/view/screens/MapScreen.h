#pragma once

#include "core/ui/Button.h"
#include "core/ui/Screen.h"
#include "platform/Machine.h"
#include "platform/display/Image.h"
#include "util/PendingEvents.h"

namespace game {

// Between two levels: tells what the last one has brought, then opens the next one.
class MapScreen : public core::Screen {
 public:
  // Which of its bars and buttons there are.
  inline static bool ENABLE_MAP_SCROLLER = false, ENABLE_COINS = false, ENABLE_CASH = false,
                     ENABLE_EXPERIENCE = false, ENABLE_TOTAL_SCORE = false, ENABLE_GIFTS = false,
                     ENABLE_STORY = false, ENABLE_DAILY_BONUS = false, ENABLE_PERMANENT_HELPERS = false;

  void show(const platform::Value& initObj = {}) override;
  void hide() override;
  void updateButtons() {}  // after the network came or went

 protected:
  void made() override;

 private:
  void open();
  void createChildren();
  void onResize();
  void executePendingEvents();
  void openNextLevel();
  static int nextLevel();
  void onClearPendingEvents() { _pending = nullptr; }
  void stopDelivery() { platform::machine().clock.cancel(_delivery); }

  std::shared_ptr<PendingEvents> _pending;
  platform::Clock::Id _delivery = 0;
  std::shared_ptr<platform::Image> _background;
  std::shared_ptr<core::Button> _playButton;
};

}  // namespace game
