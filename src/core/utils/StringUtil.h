#pragma once

#include <string>
#include <string_view>

namespace core {

// What the player reads of times, scores and prices, and what is read out of texts from outside.
class StringUtil {
 public:
  static constexpr std::string_view SS_FORMAT = "ss", MM_SS_FORMAT = "mmss", HH_MM_SS_FORMAT = "hhmmss",
                                    LIVES_FORMAT = "lives";

  // Whole seconds as a clock, without the whole days. "mmss" and "ss" leave out leading hours (and minutes)
  // that are 0; "lives" gives only the largest unit from weeks to hours ("2d"), and nothing for 0.
  static std::string formatTime(int time, std::string_view pattern = MM_SS_FORMAT);
  static std::string mmssFormatTime(int time);  // 1:02:05 or 02:05; a day and an hour are 25 hours

  static std::string trim(std::string_view input);   // all signs up to the blank
  static std::string ftrim(std::string_view input);  // white space only

  static std::string compressNumber(int number);  // 1550 gives 1.5k, 2500000 gives 2.5M

  // Of price texts in any country's form: "$1.99", "1.234,56 kr".
  static std::string extractCurrency(std::string_view value);
  static std::string getCurrencyCode(
      std::string_view currency);                       // "EUR" for "€"; an unknown one stays as it is
  static double extractAmount(std::string_view value);  // NaN when there is none
  static bool isCurrencyBeforeAmount(std::string_view value);

  // Makes versions comparable: each part takes one decimal place, so "1.10" equals "2.0".
  static double getVersionNumber(std::string_view value);
};

}  // namespace core
