#pragma once

#include <vector>

#include "core/ui/Button.h"
#include "view/shop/SlotsReel.h"

namespace game {

// The slot machine of the daily bonus. The server draws the prize; the reels only show it. Sends SPIN_STARTED
// and SPIN_ENDED (SlotsEvent).
class Slots : public platform::Container {
 public:
  static constexpr int REELS_NO = 3;

  void enableSpinAgain();  // the button comes back, for a free spin or a paid one

 protected:
  void made() override;

 private:
  void onPress();
  void onSpun(const platform::Value& reply);
  void onFault();

  std::vector<std::shared_ptr<SlotsReel>> _reels;
  std::shared_ptr<core::Button> _spinButton;
};

}  // namespace game
