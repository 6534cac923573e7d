#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/vos/ProductVO.h"
#include "platform/base/Owner.h"

namespace game {

// The packs that the shop offers.
class ProductsModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using ProductPtr = std::shared_ptr<ProductVO>;
  using Products = std::vector<ProductPtr>;

  inline static bool SPECIAL_SALE_ENABLED = false;

  void loadProducts(const Value& table);
  // The packs offered on this platform, in the table's order.
  Products coinsProducts() const { return offered(ProductVO::COINS_TYPE); }
  Products cashProducts() const { return offered(ProductVO::CASH_TYPE); }
  Products livesProducts() const { return offered(ProductVO::LIVES_TYPE); }
  Products specialOffers() const { return offered(ProductVO::SPECIAL_OFFER_TYPE); }
  ProductPtr getProductById(std::string_view id) const;  // null when there is none

  void activate(std::string_view id, bool active);  // whether it can be bought now
  // Buys a pack, and gives the player at once what is in it.
  void purchaseProduct(const std::string& id);

  // From the service that tells where installs come from; empty without it.
  const std::string& getAttributionDeviceId();

 private:
  static void grant(const ProductVO& product);
  Products offered(std::string_view type) const;

  Products _products;
  std::string _attributionDeviceId;
};

}  // namespace game
