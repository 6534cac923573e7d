#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"

namespace game {

// Sells a package of one booster. `initObj` names it as `helper`; the `callback` runs when this closes,
// whether something was bought or not.
class PurchasePanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;

 private:
  void addText(const char* place, const std::string& text);
  void addBuyButton(int cost);
  void onBuy();

  std::shared_ptr<core::Button> _buyButton, _closeButton;
};

}  // namespace game
