#pragma once

#include <string>

namespace platform {

// What the system tells about the device. A phone's build fills it; on a desktop and in a page it stays
// unknown.
struct Device {
  std::string
      system;  // the system's own description: holds "iPhone" on those, "Linux" on Android, neither elsewhere
  std::string os, manufacturer, model, name;
  std::string id;               // no other device has it
  std::string hardwareAddress;  // of the first network interface that has one
};

}  // namespace platform
