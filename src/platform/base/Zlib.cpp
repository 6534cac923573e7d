#include "platform/base/Zlib.h"

#include <zlib.h>

#include <algorithm>

namespace platform {
namespace {

constexpr int withHeader = 15, withoutHeader = -15;  // window sizes, as zlib wants them
constexpr size_t step = size_t(1) << 30;             // zlib counts in 32 bits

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

Inflater::Inflater(std::span<const uint8_t> data, Form form) : _rest(data), _stream(new z_stream()) {
  if (inflateInit2(_stream.get(), form == Form::zlib ? withHeader : withoutHeader) != Z_OK)
    throw std::bad_alloc();
}

Inflater::~Inflater() { inflateEnd(_stream.get()); }

Result<bool> Inflater::add(Bytes& out, size_t most) {
  size_t made = out.size();
  out.resize(made + most);
  int status = Z_OK;
  while (status == Z_OK && made < out.size()) {
    _stream->next_in = const_cast<Bytef*>(_rest.data());
    _stream->avail_in = uInt(std::min(_rest.size(), step));
    _stream->next_out = out.data() + made;
    _stream->avail_out = uInt(std::min(out.size() - made, step));
    status = ::inflate(_stream.get(), Z_NO_FLUSH);
    _rest = _rest.subspan(size_t(_stream->next_in - _rest.data()));
    made = size_t(_stream->next_out - out.data());
  }
  out.resize(made);
  if (status == Z_BUF_ERROR) return Error{"zlib: the data ends too early"};
  if (status != Z_OK && status != Z_STREAM_END) return Error{"zlib: the data is damaged"};
  return status == Z_STREAM_END;
}

Result<Bytes> inflate(std::span<const uint8_t> data, size_t most) {
  Inflater inflater(data, Inflater::Form::zlib);
  Bytes out;
  out.reserve(std::min(most, std::max<size_t>(data.size() * 4, 1024)) + 1);
  for (;;) {
    // One byte more shows that it grows beyond.
    auto ended = inflater.add(out, std::min(most + 1, std::max(out.size() * 2, out.capacity())) - out.size());
    if (out.size() > most) return Error{"zlib: the data grows beyond " + std::to_string(most) + " bytes"};
    if (!ended) return Error{ended.error()};
    if (*ended) return out;
  }
}

Bytes deflate(std::span<const uint8_t> data) { return pack(data, withHeader); }
Bytes deflateRaw(std::span<const uint8_t> data) { return pack(data, withoutHeader); }

}  // namespace platform
