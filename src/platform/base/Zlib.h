#pragma once

#include <span>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

inline constexpr size_t mostInflated = size_t(256) << 20;

// A zlib stream. A stream that would grow beyond `most` bytes is an error.
Result<Bytes> inflate(std::span<const uint8_t> data, size_t most = mostInflated);
Bytes deflate(std::span<const uint8_t> data);

// The same without zlib's header and checksum, as in zip files.
Result<Bytes> inflateRaw(std::span<const uint8_t> data, size_t most);
Bytes deflateRaw(std::span<const uint8_t> data);

}  // namespace platform
