#pragma once

#include "view/shop/OfferPanel.h"

namespace game {

// The special sale, which a bought pack of coins has started for a while.
class SpecialSalePanel : public OfferPanel {
 public:
  inline static platform::Point startPos;  // of its button on the map

  SpecialSalePanel() : OfferPanel("SpecialSalePanel", "panel_sale", startPos) {}

 protected:
  void createChildren() override;
  void onPurchase(const ProductVO& product) override;

 private:
  void onTick();

  std::shared_ptr<platform::TextField> _txtTimer;
};

}  // namespace game
