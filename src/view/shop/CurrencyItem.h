#pragma once

#include <string>

#include "core/ui/Button.h"
#include "model/vos/ProductVO.h"

namespace game {

// A pack in the shop. Its button sends REQUEST_PRODUCT_BUY.
class CurrencyItem : public platform::Container {
 public:
  CurrencyItem(int no, std::shared_ptr<ProductVO> product, std::string currency)
      : _no(no), _product(std::move(product)), _currency(std::move(currency)) {}

  const ProductVO& product() const { return *_product; }
  const std::string& currency() const { return _currency; }
  bool active() const { return _product->active; }  // can be bought; else the pack is pale
  void buyEnabled(bool value) { _buyButton->isEnabled(value && active()); }

 protected:
  void made() override;

 private:
  void addBonus();
  void update();
  void onBuy();

  int _no;  // from 0 on
  std::shared_ptr<ProductVO> _product;
  std::string _currency;
  std::shared_ptr<core::Button> _buyButton;
};

}  // namespace game
