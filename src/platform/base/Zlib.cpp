#include "platform/base/Zlib.h"

#include <zlib.h>

#include <algorithm>

namespace platform {
namespace {

constexpr int withHeader = 15, withoutHeader = -15;  // window sizes, as zlib wants them
constexpr size_t step = size_t(1) << 30;             // zlib counts in 32 bits

Result<Bytes> unpack(std::span<const uint8_t> data, size_t most, int window) {
  z_stream stream{};
  if (inflateInit2(&stream, window) != Z_OK) throw std::bad_alloc();
  Bytes out(std::min(most, std::max<size_t>(data.size() * 4, 1024)) +
            1);  // one more shows that it grows beyond
  size_t made = 0, read = 0;
  int status = Z_OK;
  while (status == Z_OK) {
    if (made == out.size()) {
      if (made > most) break;
      out.resize(std::min(most + 1, made * 2));
    }
    stream.next_in = const_cast<Bytef*>(data.data() + read);
    stream.avail_in = uInt(std::min(data.size() - read, step));
    stream.next_out = out.data() + made;
    stream.avail_out = uInt(std::min(out.size() - made, step));
    status = ::inflate(&stream, Z_NO_FLUSH);
    read = size_t(stream.next_in - data.data());
    made = size_t(stream.next_out - out.data());
  }
  inflateEnd(&stream);
  if (made > most) return Error{"zlib: the data grows beyond " + std::to_string(most) + " bytes"};
  if (status == Z_BUF_ERROR) return Error{"zlib: the data ends too early"};
  if (status != Z_STREAM_END) return Error{"zlib: the data is damaged"};
  out.resize(made);
  return out;
}

Bytes pack(std::span<const uint8_t> data, int window) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, window, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw std::bad_alloc();
  Bytes out(deflateBound(&stream, uLong(data.size())));
  stream.next_in = const_cast<Bytef*>(data.data());
  stream.avail_in = uInt(data.size());
  stream.next_out = out.data();
  stream.avail_out = uInt(out.size());
  ::deflate(&stream, Z_FINISH);
  out.resize(stream.total_out);
  deflateEnd(&stream);
  return out;
}

}  // namespace

Result<Bytes> inflate(std::span<const uint8_t> data, size_t most) { return unpack(data, most, withHeader); }
Result<Bytes> inflateRaw(std::span<const uint8_t> data, size_t most) {
  return unpack(data, most, withoutHeader);
}
Bytes deflate(std::span<const uint8_t> data) { return pack(data, withHeader); }
Bytes deflateRaw(std::span<const uint8_t> data) { return pack(data, withoutHeader); }

}  // namespace platform
