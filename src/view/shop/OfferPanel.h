#pragma once

#include <string>

#include "view/shop/ShopPanel.h"

namespace game {

// The base of the offers: one pack with coins and lives in it. It grows out of its button on the map, and
// goes back into it.
class OfferPanel : public ShopPanel {
 public:
  void init() override;

 protected:
  // `texts`: what the keys of title, body and footer begin with.
  OfferPanel(const std::string& layout, std::string texts, platform::Point startPos)
      : ShopPanel(layout), _texts(std::move(texts)), _startPos(startPos) {}

  // Without a product nothing can be bought.
  void addOffer(const ProductVO* product, const std::string& lives, const std::string& oldPrice,
                const std::string& price);
  void allowBuying(bool value) override { buyButton->isEnabled(value); }

  std::shared_ptr<core::Button> buyButton;
  std::string productId;  // empty when there is none

 private:
  std::string _texts;
  platform::Point _startPos;
};

}  // namespace game
