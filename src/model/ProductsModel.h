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
  // From the service that tells where installs come from; empty when it can't be had.
  const std::string& getAttributionDeviceId();

 private:
  std::string _attributionDeviceId;
  Value _products;
};

}  // namespace game
