#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"

namespace game {

// Sells a package of one booster, as BoosterOffer says. Its callback runs when this closes, whether something
// was bought or not.
class PurchasePanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;

 private:
  void onBuy();

  std::shared_ptr<core::Button> _buyButton, _closeButton;
};

}  // namespace game
