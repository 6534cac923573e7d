#pragma once

#include <string>

#include "platform/base/Value.h"

namespace platform {

// What the system tells about the device. On a desktop and in a page it has no record, unless the program is
// to pose as a phone.
struct Device {
  // The system's own description: holds "iPhone" on those, "Linux" on Android, neither elsewhere.
  std::string system;
  bool hasRecord = false;
  std::string os, manufacturer, model, name;
  std::string id;               // no other device has it
  std::string hardwareAddress;  // of the first network interface that has one
  std::string country;          // of the system's language, "de"; empty when that names none
};

// Switches: `platform` (OtherOS, Android, iOS, Amazon) gives the record, `os-text` the description.
Device makeDevice(const Value& switches);

std::string hardwareAddress();
std::string countryOfLanguage();

}  // namespace platform
