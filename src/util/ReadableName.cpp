#include "util/ReadableName.h"

#include <string_view>
#include <utility>

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "platform/base/Utf8.h"

namespace game {
namespace {

// The pack's font has Latin, Greek and Cyrillic letters.
bool isDrawn(char32_t sign) {
  return sign < 0x180 || (sign >= 0x218 && sign < 0x21C) || (sign >= 0x370 && sign < 0x460);
}

// Vietnamese letters have one accent more than the font.
char32_t withoutAccents(char32_t sign) {
  static constexpr std::pair<char32_t, char32_t> ends[] = {{0x1EB8, 'A'}, {0x1EC8, 'E'}, {0x1ECC, 'I'},
                                                           {0x1EE4, 'O'}, {0x1EF2, 'U'}, {0x1EFA, 'Y'}};
  if (sign == U'ơ' || sign == U'Ơ') return sign == U'ơ' ? 'o' : 'O';
  if (sign == U'ư' || sign == U'Ư') return sign == U'ư' ? 'u' : 'U';
  if (sign >= 0x1EA0)
    for (auto [end, letter] : ends)
      if (sign < end) return sign % 2 ? letter + ('a' - 'A') : letter;
  return sign;
}

}  // namespace

std::string readableName(const std::string& name) {
  std::string readable;
  bool hasLetters = name.empty();
  for (std::string_view rest = name; !rest.empty();) {
    char32_t sign = withoutAccents(platform::takeSign(rest));
    if (!isDrawn(sign) || (sign == ' ' && !hasLetters)) continue;
    platform::appendUtf8(readable, sign);
    hasLetters |= sign >= '0';
  }
  return hasLetters ? readable : Context::langManager().getLang("owl_animalname");
}

}  // namespace game
