#pragma once

#include <algorithm>
#include <cstring>
#include <string_view>

#include "platform/base/Value.h"

namespace platform {

// Gathers bytes. Numbers are written with the highest byte first.
class ByteWriter {
 public:
  const uint8_t* data() const { return _data.data(); }
  size_t size() const { return _size; }
  void byte(uint8_t byte) { *room(1) = byte, ++_size; }
  void big16(uint32_t number) { big<2>(number); }
  void big32(uint32_t number) { big<4>(number); }
  void big64(uint64_t number) { big<8>(number); }
  void big32(size_t place, uint32_t number) {  // over what was written there
    for (int i = 4; i--;) _data[place++] = uint8_t(number >> (8 * i));
  }
  void add(const void* from, size_t count) {
    if (count) std::memcpy(room(count), from, count);
    _size += count;
  }
  void text(std::string_view text) { add(text.data(), text.size()); }

  // For tight loops: a place for that many more bytes, and how far it was filled.
  uint8_t* room(size_t count) {
    if (_data.size() - _size < count) _data.resize(std::max({size_t(512), _data.size() * 2, _size + count}));
    return _data.data() + _size;
  }
  void filledTo(const uint8_t* end) { _size = size_t(end - _data.data()); }

  Bytes take() {
    _data.resize(_size);
    _size = 0;
    return std::move(_data);
  }

 private:
  template <int count>
  void big(uint64_t number) {
    uint8_t* to = room(count);
    for (int i = count; i--;) *to++ = uint8_t(number >> (8 * i));
    _size += count;
  }

  Bytes _data;
  size_t _size = 0;
};

}  // namespace platform
