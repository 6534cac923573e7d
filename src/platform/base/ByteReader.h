#pragma once

#include <cstdint>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

// Walks over bytes from outside and never past their end: what isn't there throws an Error. For the inside of
// readers only, which catch it and return it as their Result.
class ByteReader {
 public:
  explicit ByteReader(std::span<const uint8_t> data)
      : _start(data.data()), _next(_start), _end(_start + data.size()) {}

  size_t at() const { return size_t(_next - _start); }
  size_t left() const { return size_t(_end - _next); }
  void moveTo(size_t at) {
    if (at > size_t(_end - _start)) tooShort();
    _next = _start + at;
  }
  std::span<const uint8_t> take(size_t count) {
    if (count > left()) tooShort();
    _next += count;
    return {_next - count, count};
  }
  std::string_view text(size_t length) { return asText(take(length)); }
  uint8_t byte() {
    if (_next == _end) tooShort();
    return *_next++;
  }
  int peek() const { return _next < _end ? *_next : -1; }
  uint32_t big16() { return big(2); }
  uint32_t big32() { return big(4); }
  uint64_t big64() {
    uint64_t high = big32();
    return high << 32 | big32();
  }
  uint32_t little16() { return little(2); }
  uint32_t little32() { return little(4); }

 private:
  uint32_t big(size_t count) {
    uint32_t number = 0;
    for (uint8_t byte : take(count)) number = number << 8 | byte;
    return number;
  }
  uint32_t little(size_t count) {
    uint32_t number = 0, shift = 0;
    for (uint8_t byte : take(count)) number |= uint32_t(byte) << shift, shift += 8;
    return number;
  }
  [[noreturn]] static void tooShort() { throw Error{"the data ends too early"}; }

  const uint8_t *_start, *_next, *_end;
};

}  // namespace platform
