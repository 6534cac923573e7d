#pragma once

#include "view/shop/OfferPanel.h"

namespace game {

// The welcome offer, for players who have never bought anything. It opens by itself once a run, with
// `shownAutomatically`.
class DealsPanel : public OfferPanel {
 public:
  inline static platform::Point startPos;  // of its button on the map

  DealsPanel() : OfferPanel("DealsPanel", "panel_deals", startPos) {}

 protected:
  void createChildren() override;
  void onPurchase(const ProductVO& product) override;
};

}  // namespace game
