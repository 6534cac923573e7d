#pragma once

#include "view/shop/OfferPanel.h"

namespace game {

// A welcome offer for those who have never bought anything. It opens by itself once a run, with
// `shownAutomatically`.
class DealsPanel : public OfferPanel {
 public:
  inline static platform::Point startPos;  // of the map's button, on the stage

  DealsPanel() : OfferPanel("DealsPanel", "panel_deals", startPos) {}

 protected:
  void createChildren() override;
  void onPurchase(const ProductVO& product) override;
};

}  // namespace game
