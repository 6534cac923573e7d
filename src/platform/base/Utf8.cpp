#include "platform/base/Utf8.h"

#include <cstdint>

namespace platform {

void appendUtf8(std::string& text, char32_t sign) {
  if (sign > 0x10FFFF || (sign >= 0xD800 && sign <= 0xDFFF)) sign = 0xFFFD;
  if (sign < 0x80) {
    text += char(sign);
    return;
  }
  int more = sign < 0x800 ? 1 : sign < 0x10000 ? 2 : 3;
  static constexpr uint8_t leads[] = {0, 0xC0, 0xE0, 0xF0};
  text += char(leads[more] | sign >> (6 * more));
  while (more--) text += char(0x80 | (sign >> (6 * more) & 0x3F));
}

char32_t takeSign(std::string_view& text) {
  uint8_t first = uint8_t(text.front());
  text.remove_prefix(1);
  if (first < 0x80) return first;
  size_t more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  static constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
  if (first < 0xC0 || first > 0xF4 || text.size() < more) return 0xFFFD;
  char32_t sign = first & (0x3F >> more);
  for (size_t i = 0; i < more; ++i) {
    if ((uint8_t(text[i]) & 0xC0) != 0x80) return 0xFFFD;
    sign = sign << 6 | (uint8_t(text[i]) & 0x3F);
  }
  if (sign < smallest[more] || sign > 0x10FFFF || (sign >= 0xD800 && sign <= 0xDFFF)) return 0xFFFD;
  text.remove_prefix(more);
  return sign;
}

}  // namespace platform
