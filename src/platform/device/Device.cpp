#include "platform/device/Device.h"

namespace platform {

Device makeDevice(const Value& switches) {
  const std::string& posesAs = switches["platform"].text();
  bool isApple = posesAs == "iOS", isPhone = isApple || posesAs == "Android" || posesAs == "Amazon";
  const char* usual = isApple ? "iPhone" : isPhone ? "Linux" : "desktop";
  Device device{.system = switches["os-text"].text(usual),
                .hardwareAddress = hardwareAddress(),
                .country = countryOfLanguage()};
  device.hasRecord = isPhone;
  if (!isPhone) return device;
  device.os = isApple ? "iOS" : "Android";
  device.manufacturer = isApple ? "Apple" : posesAs == "Amazon" ? "Amazon" : "stand-in";
  device.model = device.name = "stand-in";
  return device;
}

}  // namespace platform
