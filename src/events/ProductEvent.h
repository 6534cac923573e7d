#pragma once

#include <string>

#include "platform/base/Dispatcher.h"

namespace game {

struct ProductEvent {
  using Type = platform::EventType<ProductEvent>;
  static constexpr Type PRODUCTS_LOADED{"productsLoaded"};  // others can be bought now
  static constexpr Type REQUEST_PRODUCT_BUY{"requestProductBuy"};
  static constexpr Type PAYMENT_SUCCESS{"paymentSuccess"};
  static constexpr Type DEAL_SUCCEED{"dealSucceed"};
  static constexpr Type SPECIAL_SALE_UPDATED{"specialSaleUpdated"};

  std::string productId;
};

}  // namespace game
