#pragma once

#include <string>

#include "platform/base/Dispatcher.h"

namespace game {

// Packs in the shop.
struct ProductEvent {
  using Type = platform::EventType<ProductEvent>;
  static constexpr Type PRODUCTS_LOADED{"productsLoaded"};  // what can be bought has changed
  static constexpr Type REQUEST_PRODUCT_BUY{"requestProductBuy"};
  static constexpr Type PAYMENT_SUCCESS{"paymentSuccess"};
  static constexpr Type DEAL_SUCCEED{"dealSucceed"};
  static constexpr Type SPECIAL_SALE_UPDATED{"specialSaleUpdated"};

  std::string productId;
};

}  // namespace game
