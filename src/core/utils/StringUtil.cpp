#include "core/utils/StringUtil.h"

#include <algorithm>
#include <cctype>

#include "core/utils/MathUtil.h"
#include "core/utils/ObjectUtil.h"
#include "platform/base/Numbers.h"
#include "platform/base/Utf8.h"

using namespace platform;

namespace core {
namespace {

bool isBlank(char sign) { return uint8_t(sign) <= 32; }
bool isOfAmount(char32_t sign) {
  return std::u32string_view(U"0123456789-.,").find(sign) != std::u32string_view::npos;
}

bool isWhite(char32_t sign) {
  static constexpr std::u32string_view others = U" \u00a0\u1680\u2028\u2029\u202f\u205f\u3000\ufeff";
  return (sign >= '\t' && sign <= '\r') || (sign >= 0x2000 && sign <= 0x200a) ||
         others.find(sign) != others.npos;
}

// From a letter to the next digit all is the currency's, also the point of "25,00 kr." and "Rs.350".
std::string amountIn(std::string_view value) {
  std::string amount;
  bool isCurrency = false;
  for (unsigned char sign : value) {
    isCurrency = std::isalpha(sign) || sign > 127 || (isCurrency && !std::isdigit(sign));
    if (!isCurrency && isOfAmount(sign)) amount += char(sign);
  }
  return amount;
}

// Whether one or two digits follow the first such sign. One that is absent counts as standing before the
// amount.
bool marksDecimals(std::string_view amount, char sign) {
  int length = int(amount.size()), at = int(amount.find(sign));
  return length - 3 <= at && at < length - 1;
}

}  // namespace

std::string StringUtil::formatTime(int time, std::string_view pattern) {
  time = std::max(time, 0);
  int weeks = time / 604800, days = time / 86400, rest = time % 86400, hours = rest / 3600;
  if (pattern == LIVES_FORMAT) {
    if (weeks > 0) return std::to_string(weeks) + "w";
    if (days > 0) return std::to_string(days) + "d";
    if (hours > 0) return std::to_string(hours) + "h";
    if (rest == 0) return "";
    pattern = SS_FORMAT;
  }
  if (pattern == MM_SS_FORMAT) return mmssFormatTime(rest);
  if (pattern == SS_FORMAT && rest < 60) return addLeadingZero(rest);
  if (pattern == SS_FORMAT && rest < 3600) return mmssFormatTime(rest);
  if (pattern != SS_FORMAT && pattern != HH_MM_SS_FORMAT) return "";
  return addLeadingZero(hours) + ":" + mmssFormatTime(rest % 3600);
}

std::string StringUtil::mmssFormatTime(int time) {
  time = std::max(time, 0);
  std::string hours = time < 3600 ? "" : std::to_string(time / 3600) + ":";
  return hours + addLeadingZero(time / 60 % 60) + ":" + addLeadingZero(time % 60);
}

bool StringUtil::stringsAreEqual(std::string_view s1, std::string_view s2, bool caseSensitive) {
  return caseSensitive ? s1 == s2 : upperCase(s1) == upperCase(s2);
}

std::string StringUtil::capitalize(std::string_view str) {
  std::string_view rest = str;
  if (!rest.empty()) takeSign(rest);
  return upperCase(str.substr(0, str.size() - rest.size())).append(rest);
}

std::string StringUtil::replace(std::string_view input, std::string_view search,
                                std::string_view replaceWith) {
  std::string text;
  if (search.empty()) {
    while (!input.empty()) {
      appendUtf8(text, takeSign(input));
      if (!input.empty()) text += replaceWith;
    }
    return text;
  }
  for (size_t at; (at = input.find(search)) != input.npos; input.remove_prefix(at + search.size()))
    text.append(input.substr(0, at)).append(replaceWith);
  return text.append(input);
}

std::string StringUtil::trim(std::string_view input) { return ltrim(rtrim(input)); }

std::string StringUtil::ltrim(std::string_view input) {
  return {std::ranges::find_if_not(input, isBlank), input.end()};
}

std::string StringUtil::rtrim(std::string_view input) {
  while (!input.empty() && isBlank(input.back())) input.remove_suffix(1);
  return std::string(input);
}

std::string StringUtil::ftrim(std::string_view value) {
  size_t from = value.size(), to = from;
  for (std::string_view rest = value; !rest.empty();) {
    size_t at = value.size() - rest.size();
    if (isWhite(takeSign(rest))) continue;
    from = std::min(from, at);
    to = value.size() - rest.size();
  }
  return std::string(value.substr(from, to - from));
}

std::string StringUtil::escapeHTMLText(std::string_view str) {
  std::string text;
  for (char sign : str) switch (sign) {
      case '&': text += "&amp;"; break;
      case '<': text += "&lt;"; break;
      case '>': text += "&gt;"; break;
      case '\'': text += "&apos;"; break;
      case '"': text += "&quot;"; break;
      default: text += sign;
    }
  return text;
}

std::string StringUtil::stripHtml(std::string_view value) {
  std::string text(value);
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at)) {
    size_t end = text.find_first_of(">\r\n", at);
    if (end != text.npos && text[end] == '>')
      text.erase(at, end + 1 - at);
    else
      at = end;
  }
  return text;
}

std::string StringUtil::addLeadingZero(double n) { return (n >= 0 && n < 10 ? "0" : "") + numberToText(n); }

std::string StringUtil::addDigitSeparators(double points, std::string_view separator) {
  std::string text = numberToText(points);
  size_t first = text.starts_with('-');
  size_t at = std::min(text.find_first_not_of("0123456789", first), text.size());
  while (at > first + 3) text.insert(at -= 3, separator);
  return text;
}

std::string StringUtil::compressNumber(int number) {
  if (number > 1000000) return numberToText(MathUtil::roundNumber(number / 1e6, 1)) + "M";
  if (number > 1000) return numberToText(MathUtil::roundNumber(number / 1e3, 1)) + "k";
  return std::to_string(number);
}

std::string StringUtil::extractCurrency(std::string_view value) {
  std::string currency;
  while (!value.empty())
    if (char32_t sign = takeSign(value); !isWhite(sign) && !isOfAmount(sign)) appendUtf8(currency, sign);
  return trim(currency);
}

std::string StringUtil::getCurrencyCode(std::string_view currency) {
  struct Known {
    std::string_view symbol, code;
  };
  for (auto [symbol, code] : {Known{"$", "USD"}, {"€", "EUR"}, {"£", "GBP"}, {"¥", "JPY"}})
    if (currency == symbol) return std::string(code);
  return std::string(currency);
}

double StringUtil::extractAmount(std::string_view value) {
  std::string amount = amountIn(value);
  bool point = marksDecimals(amount, '.'), comma = !point && marksDecimals(amount, ',');
  if (!point) std::erase(amount, '.');
  if (comma)
    std::ranges::replace(amount, ',', '.');
  else
    std::erase(amount, ',');
  return leadingNumber(amount).value_or(notGiven);
}

std::string_view StringUtil::getDecimalPoint(std::string_view value) {
  std::string amount = amountIn(value);
  return !marksDecimals(amount, '.') && marksDecimals(amount, ',') ? "," : ".";
}

bool StringUtil::isCurrencyBeforeAmount(std::string_view value) {
  return trim(value).starts_with(extractCurrency(value));
}

double StringUtil::getVersionNumber(std::string_view value) {
  std::string text(value);
  for (std::string_view prefix : {"ver", "v"})
    if (size_t at = text.find(prefix); at != text.npos) text.erase(at, prefix.size());
  double number = 0;
  std::string_view rest = text;
  for (int part = 0; part < 6; ++part) {
    size_t end = std::min(rest.find('.'), rest.size());
    number = number * 100 + ObjectUtil::toInt(rest.substr(0, end));
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  return number;
}

}  // namespace core
