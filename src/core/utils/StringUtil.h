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

  static bool stringsAreEqual(std::string_view s1, std::string_view s2, bool caseSensitive);
  static std::string capitalize(std::string_view str);  // its first letter
  // Every place where it stands. An empty search text stands between every two signs.
  static std::string replace(std::string_view input, std::string_view search, std::string_view replaceWith);
  static std::string remove(std::string_view input, std::string_view search) {
    return replace(input, search, "");
  }

  static std::string trim(std::string_view input);  // all signs up to the blank, at both ends
  static std::string ltrim(std::string_view input);
  static std::string rtrim(std::string_view input);
  static std::string ftrim(std::string_view value);  // white space only, every kind of it

  static std::string escapeHTMLText(std::string_view str);
  static std::string stripHtml(std::string_view value);  // without its tags; none crosses a line break

  static std::string addLeadingZero(double n);  // to the numbers from 0 to 9
  static std::string addDigitSeparators(double points, std::string_view separator = ",");  // 1,234,567
  static std::string compressNumber(int number);  // 1550 gives 1.5k, 2500000 gives 2.5M

  // Of price texts in any country's form: "$1.99", "1.234,56 kr".
  static std::string extractCurrency(std::string_view value);
  static std::string getCurrencyCode(std::string_view currency);    // "EUR" for "€"; others stay
  static double extractAmount(std::string_view value);              // NaN when there is none
  static std::string_view getDecimalPoint(std::string_view value);  // the mark that it is read with
  static bool isCurrencyBeforeAmount(std::string_view value);

  // Makes versions comparable, whose parts stay below 100.
  static double getVersionNumber(std::string_view value);
};

}  // namespace core
