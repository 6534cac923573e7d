#pragma once

#include <memory>
#include <span>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

struct z_stream_s;

namespace platform {

inline constexpr size_t mostInflated = size_t(256) << 20;

// A zlib stream. A stream that would grow beyond `most` bytes is an error.
Result<Bytes> inflate(std::span<const uint8_t> data, size_t most = mostInflated);
Bytes deflate(std::span<const uint8_t> data);
Bytes deflateRaw(std::span<const uint8_t> data);  // without zlib's header and checksum, as in zip files

// Inflates bit by bit, where all at once would hold up a frame.
class Inflater {
 public:
  enum class Form { zlib, raw };
  Inflater(std::span<const uint8_t> data, Form form);
  ~Inflater();

  // Adds at most so many bytes; true when the stream has ended.
  Result<bool> add(Bytes& out, size_t most);

 private:
  std::span<const uint8_t> _rest;
  std::unique_ptr<z_stream_s> _stream;
};

}  // namespace platform
