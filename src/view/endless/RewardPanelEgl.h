#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"

namespace game {

// The gift at the end of a part of an endless set: it flies in and opens. After a while it is claimed by
// itself. Opened with LoopReward.
class RewardPanelEgl : public core::Panel {
 public:
  // The frame alone gives it its size: the rays reach far beyond it.
  void addPoints(platform::Hull& hull, const platform::Matrix& toSpace) const override {
    if (count()) child(0)->addPoints(hull, toSpace * child(0)->matrix());
  }

 protected:
  void createChildren() override;

 private:
  void build();
  void addLight(platform::Point middle, double top);
  void flyGift(platform::Point middle);
  void showRewards(double y, platform::Point from);
  void showClaimButton();
  void onClaim();

  std::shared_ptr<core::Button> _claimButton;
};

}  // namespace game
