#pragma once

#include <span>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

// A decoded picture: red, green, blue and alpha, a byte each; rows from the top.
struct Pixels {
  int width = 0, height = 0;
  Bytes bytes;
};

Result<Pixels> decodePng(std::span<const uint8_t> file);
Result<Pixels> decodeJpg(std::span<const uint8_t> file);

}  // namespace platform
