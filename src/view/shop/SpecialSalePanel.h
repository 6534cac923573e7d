#pragma once

#include "view/shop/OfferPanel.h"

namespace game {

// The sale that a pack of coins has started. It can be bought while its time runs.
class SpecialSalePanel : public OfferPanel {
 public:
  inline static platform::Point startPos;  // of the map's bar, on the stage

  SpecialSalePanel() : OfferPanel("SpecialSalePanel", "panel_sale", startPos) {}

 protected:
  void createChildren() override;
  void onPurchase(const ProductVO& product) override;

 private:
  void onTick();

  std::shared_ptr<platform::TextField> _txtTimer;
};

}  // namespace game
