#include "platform/device/Device.h"

namespace platform {

Device makeDevice(const Value& switches) {
  Device device{.system = switches["os-text"].text("desktop"), .hardwareAddress = hardwareAddress()};
  const std::string& posesAs = switches["platform"].text();
  device.hasRecord = posesAs == "iOS" || posesAs == "Android" || posesAs == "Amazon";
  if (!device.hasRecord) return device;
  device.os = posesAs == "iOS" ? "iOS" : "Android";
  device.manufacturer = posesAs == "iOS" ? "Apple" : posesAs == "Amazon" ? "Amazon" : "stand-in";
  device.model = device.name = "stand-in";
  return device;
}

}  // namespace platform
