#include "core/utils/StringUtil.h"

#include <algorithm>

#include "core/utils/MathUtil.h"
#include "core/utils/ObjectUtil.h"
#include "platform/base/Numbers.h"

namespace core {
namespace {

std::string twoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

template <class F>
std::string trimmed(std::string_view text, F blank) {
  while (!text.empty() && blank(text.front())) text.remove_prefix(1);
  while (!text.empty() && blank(text.back())) text.remove_suffix(1);
  return std::string(text);
}

constexpr std::string_view amountSigns = "0123456789-.,";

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
  if (pattern == SS_FORMAT && rest < 60) return twoDigits(rest);
  if (pattern == SS_FORMAT && rest < 3600) return mmssFormatTime(rest);
  if (pattern != SS_FORMAT && pattern != HH_MM_SS_FORMAT) return "";
  return twoDigits(hours) + ":" + mmssFormatTime(rest % 3600);
}

std::string StringUtil::mmssFormatTime(int time) {
  time = std::max(time, 0);
  std::string hours = time < 3600 ? "" : std::to_string(time / 3600) + ":";
  return hours + twoDigits(time / 60 % 60) + ":" + twoDigits(time % 60);
}

std::string StringUtil::trim(std::string_view input) {
  return trimmed(input, [](char sign) { return uint8_t(sign) <= 32; });
}

std::string StringUtil::ftrim(std::string_view input) {
  return trimmed(input, [](char sign) { return sign == ' ' || (sign >= '\t' && sign <= '\r'); });
}

std::string StringUtil::compressNumber(int number) {
  if (number > 1000000) return platform::numberToText(MathUtil::roundNumber(number / 1e6, 1)) + "M";
  if (number > 1000) return platform::numberToText(MathUtil::roundNumber(number / 1e3, 1)) + "k";
  return std::to_string(number);
}

std::string StringUtil::extractCurrency(std::string_view value) {
  std::string text(value);
  std::erase_if(text, [](char sign) { return sign == ' ' || amountSigns.find(sign) != amountSigns.npos; });
  return trim(text);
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
  std::string text(value);
  std::erase_if(text, [](char sign) { return amountSigns.find(sign) == amountSigns.npos; });
  auto place = [&](char sign) {
    return int(text.find(sign));
  };  // -1 when it is absent, and that counts as a place
  int length = int(text.size()), point = place('.'), comma = place(',');
  auto marks = [&](int at) { return length - 3 <= at && at < length - 1; };
  if (point < 0 && comma < 0) return platform::leadingNumber(text).value_or(platform::notGiven);
  if (marks(point)) {
    std::erase(text, ',');
  } else {
    std::erase(text, '.');
    if (marks(comma)) text[text.find(',')] = '.';
    std::erase(text, ',');
  }
  return platform::leadingNumber(text).value_or(platform::notGiven);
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
    number = number * 10 + ObjectUtil::toInt(rest.substr(0, end));
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  return number;
}

}  // namespace core
