#pragma once

#include <string>

#include "platform/device/Device.h"

namespace core {

// What the game tells its server about the device; empty texts for what isn't known.
class DeviceInfoVO {
 public:
  std::string os, manufacturer, model, name;

  void fillByCM(const platform::Device& device) {
    os = device.os, manufacturer = device.manufacturer, model = device.model, name = device.name;
  }
};

}  // namespace core
