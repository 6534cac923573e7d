#pragma once

#include <ostream>

#include "platform/base/Json.h"

namespace platform {

// What a failed comparison shows. Each test file gets this by itself: see tests/CMakeLists.txt.
inline void PrintTo(const Value& value, std::ostream* out) {
  *out << (value.isNone() ? "nothing" : writeJson(value));
}

}  // namespace platform
