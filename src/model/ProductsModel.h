#pragma once

#include <string>

#include "platform/base/Owner.h"

namespace game {

// What can be bought.
class ProductsModel : public platform::Owner {
 public:
  using Value = platform::Value;
  inline static bool SPECIAL_SALE_ENABLED = false;
  void loadProducts(const Value& table);
  std::string getAttributionDeviceId();

 private:
  Value _products;
};

}  // namespace game
