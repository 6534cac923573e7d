#pragma once

#include <vector>

#include "view/shop/CurrencyItem.h"
#include "view/shop/ShopPanel.h"

namespace game {

// Sells packs of the currency that `initObj` names. The level is paused while the panel is open.
class AddCurrencyPanel : public ShopPanel {
 public:
  AddCurrencyPanel() : ShopPanel("AddCurrencyPanel") {}
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;
  void allowBuying(bool value) override;
  void onPurchase(const ProductVO& product) override;

 private:
  std::string title() const;
  void decorate(int sale);
  void addPackages();
  void addBadge(const char* place);
  void onBuy(const ProductEvent& event) { buy(event.productId); }

  std::string _currency;
  std::vector<std::shared_ptr<CurrencyItem>> _items;
};

}  // namespace game
