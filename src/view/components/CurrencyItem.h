#pragma once

#include <string>

#include "core/ui/Button.h"
#include "model/vos/ProductVO.h"

namespace game {

// A pack in the shop. It asks for itself with REQUEST_PRODUCT_BUY.
class CurrencyItem : public platform::Container {
 public:
  CurrencyItem(int no, const ProductVO& product, std::string currency)
      : _no(no), _product(product), _currency(std::move(currency)) {}

  void buyEnabled(bool value) { _buyButton->isEnabled(value && _product.active); }

 protected:
  void made() override;

 private:
  void addBonus();
  void onBuy();

  int _no;  // from 0 on
  ProductVO _product;
  std::string _currency;
  std::shared_ptr<core::Button> _buyButton;
};

}  // namespace game
