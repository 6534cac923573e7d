#include "platform/device/Device.h"

namespace platform {

std::string hardwareAddress() { return ""; }

}  // namespace platform
