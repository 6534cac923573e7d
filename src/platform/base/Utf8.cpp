#include "platform/base/Utf8.h"

#include <locale.h>
#include <wctype.h>

#include <cstdint>

namespace platform {
namespace {

// Unicode's own letters, whatever the player's system is set to.
locale_t letters() {
  static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  return letters;
}

bool isTurkish(std::string_view locale) { return locale.starts_with("tr") || locale.starts_with("az"); }

char32_t withoutAccent(char32_t greek) {
  static constexpr std::u32string_view with = U"άέήίόύώΐΰΆΈΉΊΌΎΏ", without = U"αεηιουωϊϋΑΕΗΙΟΥΩ";
  size_t found = with.find(greek);
  return found == with.npos ? greek : without[found];
}

}  // namespace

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

std::string upperCase(std::string_view text, std::string_view locale) {
  std::string upper;
  while (!text.empty()) {
    char32_t sign = takeSign(text);
    if (sign == U'ß')
      upper += "SS";
    else if (sign == 'i' && isTurkish(locale))
      upper += "İ";
    else
      appendUtf8(upper, towupper_l(wint_t(locale.starts_with("el") ? withoutAccent(sign) : sign), letters()));
  }
  return upper;
}

std::string lowerCase(std::string_view text, std::string_view locale) {
  std::string lower;
  while (!text.empty()) {
    char32_t sign = takeSign(text);
    if (sign == 'I' && isTurkish(locale))
      lower += "ı";
    else if (sign == U'İ')
      lower += 'i';
    else
      appendUtf8(lower, towlower_l(wint_t(sign), letters()));
  }
  return lower;
}

}  // namespace platform
