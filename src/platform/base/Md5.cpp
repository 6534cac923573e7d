#include "platform/base/Md5.h"

#include <array>
#include <bit>
#include <cmath>
#include <cstdint>

namespace platform {
namespace {

using Digest = std::array<uint32_t, 4>;

// RFC 1321: 64 steps on a block of 64 bytes.
void mix(Digest& digest, const char* block) {
  static constexpr int turns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
  static const auto sines = [] {
    std::array<uint32_t, 64> table;
    for (int i = 0; i < 64; ++i) table[size_t(i)] = uint32_t(std::fabs(std::sin(i + 1)) * 4294967296.0);
    return table;
  }();
  auto word = [&](int i) {
    auto bytes = reinterpret_cast<const uint8_t*>(block) + i % 16 * 4;
    return uint32_t(bytes[0]) | uint32_t(bytes[1]) << 8 | uint32_t(bytes[2]) << 16 | uint32_t(bytes[3]) << 24;
  };
  auto [a, b, c, d] = digest;
  for (int i = 0; i < 64; ++i) {
    uint32_t chosen = 0;
    switch (i / 16) {
      case 0: chosen = ((b & c) | (~b & d)) + word(i); break;
      case 1: chosen = ((d & b) | (~d & c)) + word(5 * i + 1); break;
      case 2: chosen = (b ^ c ^ d) + word(3 * i + 5); break;
      case 3: chosen = (c ^ (b | ~d)) + word(7 * i); break;
    }
    uint32_t next = b + std::rotl(a + chosen + sines[size_t(i)], turns[i / 16][i % 4]);
    a = d, d = c, c = b, b = next;
  }
  digest[0] += a, digest[1] += b, digest[2] += c, digest[3] += d;
}

}  // namespace

std::string md5(std::string_view text) {
  Digest digest{0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476};
  std::string padded(text);
  padded += '\x80';
  padded.resize((padded.size() + 8 + 63) / 64 * 64);
  uint64_t bits = uint64_t(text.size()) * 8;
  for (size_t i = 0; i < 8; ++i) padded[padded.size() - 8 + i] = char(bits >> (8 * i));
  for (size_t at = 0; at < padded.size(); at += 64) mix(digest, padded.data() + at);
  std::string hex;
  for (uint32_t part : digest)
    for (int i = 0; i < 4; ++i, part >>= 8)
      hex += {"0123456789abcdef"[part >> 4 & 15], "0123456789abcdef"[part & 15]};
  return hex;
}

}  // namespace platform
