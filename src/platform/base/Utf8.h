#pragma once

#include <string>
#include <string_view>

namespace platform {

void appendUtf8(std::string& text, char32_t sign);

// Takes the first sign off the text, which must not be empty. Bytes that aren't UTF-8 give the replacement
// sign U+FFFD, one each.
char32_t takeSign(std::string_view& text);

// By the rules of the language ("tr", "el" ...; its region doesn't matter): Turkish dots its I, Greek drops
// its accents.
std::string upperCase(std::string_view text, std::string_view locale = {});
std::string lowerCase(std::string_view text, std::string_view locale = {});

}  // namespace platform
