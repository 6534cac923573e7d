#include "model/ProductsModel.h"

#include "controller/SetupMap.h"
#include "platform/Machine.h"
#include "platform/extensions/Extensions.h"

using namespace platform;

namespace game {

void ProductsModel::loadProducts(const Value& table) { _products = table; }

const std::string& ProductsModel::getAttributionDeviceId() {
  if (_attributionDeviceId.empty() && SetupMap::PLATFORM != "OtherOS" && machine().extensions)
    _attributionDeviceId = machine().extensions->tracker->deviceId();
  return _attributionDeviceId;
}

}  // namespace game
