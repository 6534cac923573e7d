#include "platform/device/Device.h"

namespace platform {

std::string hardwareAddress() { return ""; }
std::string countryOfLanguage() { return ""; }  // only duels ask for it

}  // namespace platform
