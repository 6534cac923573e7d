#include "platform/base/Numbers.h"

#include <charconv>
#include <cmath>
#include <cstdlib>

namespace platform {
namespace {

bool isBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
bool isDigit(char c) { return c >= '0' && c <= '9'; }

// How many characters at the start make a decimal number.
size_t decimalLength(std::string_view text) {
  size_t at = 0;
  auto digits = [&] {
    size_t from = at;
    while (at < text.size() && isDigit(text[at])) ++at;
    return at - from;
  };
  if (at < text.size() && (text[at] == '+' || text[at] == '-')) ++at;
  size_t found = digits();
  if (at < text.size() && text[at] == '.') {
    ++at;
    found += digits();
  }
  if (!found) return 0;
  size_t end = at;
  if (at < text.size() && (text[at] == 'e' || text[at] == 'E')) {
    ++at;
    if (at < text.size() && (text[at] == '+' || text[at] == '-')) ++at;
    if (digits()) end = at;
  }
  return end;
}

double decimal(std::string_view text) { return std::strtod(std::string(text).c_str(), nullptr); }

}  // namespace

int32_t toInt32(double number) {
  if (!std::isfinite(number)) return 0;
  double wrapped = std::fmod(std::trunc(number), 4294967296.0);
  return int32_t(uint32_t(int64_t(wrapped)));
}

int hexDigit(char sign) {
  if (isDigit(sign)) return sign - '0';
  char letter = char(sign | 32);
  return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : -1;
}

double strictNumber(std::string_view text) {
  while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
  while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
  if (text.empty()) return 0;
  std::string_view digits = text;
  bool negative = digits.front() == '-';
  if (negative || digits.front() == '+') digits.remove_prefix(1);
  if (digits.size() > 2 && digits[0] == '0' && (digits[1] == 'x' || digits[1] == 'X')) {
    double value = 0;
    for (char c : digits.substr(2)) {
      int digit = hexDigit(c);
      if (digit < 0) return notGiven;
      value = value * 16 + digit;
    }
    return negative ? -value : value;
  }
  if (digits == "Infinity") return negative ? -HUGE_VAL : HUGE_VAL;
  return decimalLength(text) == text.size() ? decimal(text) : notGiven;
}

std::optional<double> leadingNumber(std::string_view text) {
  while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
  size_t length = decimalLength(text);
  if (!length) return std::nullopt;
  return decimal(text.substr(0, length));
}

std::string numberToText(double number) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
  if (number == 0) return "0";
  char buffer[40];
  if (std::fabs(number) < 1e15 && number == double(int64_t(number)))  // most numbers are whole
    return std::string(buffer, std::to_chars(buffer, buffer + sizeof buffer, int64_t(number)).ptr);
  bool plain = std::fabs(number) < 1e21 && std::fabs(number) >= 1e-6;
  auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
  auto end = std::to_chars(buffer, buffer + sizeof buffer, number, format).ptr;
  return std::string(buffer, end);
}

double roundHalfUp(double number) { return std::floor(number + 0.5); }

}  // namespace platform
