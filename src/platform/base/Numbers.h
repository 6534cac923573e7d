#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// How numbers come from data and go back into it. These rules stand here and nowhere else.

inline constexpr double notGiven = std::numeric_limits<double>::quiet_NaN();

// Fraction cut toward zero, then wrapped to 32 bits; NaN and infinities give 0.
int32_t toInt32(double number);

// The whole text as a number: decimal or 0x, blanks around it allowed, the empty text is 0. Else NaN.
double strictNumber(std::string_view text);

int hexDigit(char sign);  // 0 to 15; -1 when it is none

// The number at the start of a text, whatever follows it.
std::optional<double> leadingNumber(std::string_view text);

// The shortest text that reads back the same; whole numbers without a point.
std::string numberToText(double number);

// Halves go upward: 2.5 gives 3, -2.5 gives -2.
double roundHalfUp(double number);

}  // namespace platform
