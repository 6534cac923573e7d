#include <gtest/gtest.h>

#include <cmath>

#include "core/utils/ObjectUtil.h"
#include "core/utils/StringUtil.h"

using namespace core;
using platform::Value;

TEST(StringUtil, WritesTimes) {
  struct Case {
    int time;
    const char *hhmmss, *mmss, *ss, *lives, *whole;
  };
  for (const Case& c : {Case{0, "00:00:00", "00:00", "00", "", "00:00"},
                        {5, "00:00:05", "00:05", "05", "05", "00:05"},
                        {65, "00:01:05", "01:05", "01:05", "01:05", "01:05"},
                        {3725, "01:02:05", "1:02:05", "01:02:05", "1h", "1:02:05"},
                        {90000, "01:00:00", "1:00:00", "01:00:00", "1d", "25:00:00"},
                        {700000, "02:26:40", "2:26:40", "02:26:40", "1w", "194:26:40"},
                        {-1, "00:00:00", "00:00", "00", "", "00:00"}}) {
    EXPECT_EQ(StringUtil::formatTime(c.time, "hhmmss"), c.hhmmss);
    EXPECT_EQ(StringUtil::formatTime(c.time), c.mmss);
    EXPECT_EQ(StringUtil::formatTime(c.time, "ss"), c.ss);
    EXPECT_EQ(StringUtil::formatTime(c.time, "lives"), c.lives);
    EXPECT_EQ(StringUtil::formatTime(c.time, "no such"), "");
    EXPECT_EQ(StringUtil::mmssFormatTime(c.time), c.whole);
  }
}

TEST(StringUtil, ReadsPrices) {
  struct Case {
    const char* text;
    double amount;
    const char* code;
    bool before;
    const char* mark = ".";
  };
  for (const Case& c : {Case{"$1.99", 1.99, "USD", true},
                        {" 1.234,56 kr ", 1234.56, "kr", false, ","},
                        {"5 kr.", 5, "kr", false},
                        {"25,00 kr.", 25, "kr", false, ","},
                        {"Rs.350.00", 350, "Rs", true},
                        {"£ 1,234.56", 1234.56, "GBP", true},
                        {"12,50€", 12.5, "EUR", false, ","},
                        {"1\u202f299,00\u00a0€", 1299, "EUR", false, ","},
                        {"¥1,234", 1234, "JPY", true},
                        {"7", 7, "", true},
                        {"-3", -3, "", true}}) {
    EXPECT_EQ(StringUtil::getDecimalPoint(c.text), c.mark) << c.text;
    EXPECT_DOUBLE_EQ(StringUtil::extractAmount(c.text), c.amount) << c.text;
    EXPECT_EQ(StringUtil::getCurrencyCode(StringUtil::extractCurrency(c.text)), c.code) << c.text;
    EXPECT_EQ(StringUtil::isCurrencyBeforeAmount(c.text), c.before) << c.text;
  }
  EXPECT_TRUE(std::isnan(StringUtil::extractAmount("free")));
}

TEST(StringUtil, ShortensAndCompares) {
  struct Short {
    int number;
    const char* text;
  };
  for (auto [number, text] : {Short{1000, "1000"},
                              {1001, "1k"},
                              {1550, "1.5k"},
                              {999999, "999.9k"},
                              {1000000, "1000k"},
                              {2500000, "2.5M"},
                              {-5000, "-5000"}})
    EXPECT_EQ(StringUtil::compressNumber(number), text);
  const char* versions[] = {"", "1.x.3", "1.10", "2.0", "ver 16.0", "v16.0.20", "16.11", "17.0"};  // rising
  for (size_t i = 1; i < std::size(versions); ++i)
    EXPECT_LT(StringUtil::getVersionNumber(versions[i - 1]), StringUtil::getVersionNumber(versions[i]));
  struct Separated {
    double number;
    const char* text;
  };
  for (auto [number, text] : {Separated{1234567, "1,234,567"},
                              {123456, "123,456"},
                              {-123, "-123"},
                              {-1234.5, "-1,234.5"},
                              {0, "0"}})
    EXPECT_EQ(StringUtil::addDigitSeparators(number), text);
}

TEST(StringUtil, ChangesTexts) {
  EXPECT_EQ(StringUtil::replace("a--b--", "--", "-"), "a-b-");
  EXPECT_EQ(StringUtil::replace("aéb", "", "|"), "a|é|b");
  EXPECT_EQ(StringUtil::escapeHTMLText("<a> & 'b' \"&lt;\""),
            "&lt;a&gt; &amp; &apos;b&apos; &quot;&amp;lt;&quot;");
  EXPECT_EQ(StringUtil::stripHtml("<b>1 < 2\n</b> <i>a</i>>"), "1 < 2\n a>");
  EXPECT_EQ(StringUtil::capitalize("élan"), "Élan");
  EXPECT_EQ(StringUtil::capitalize(""), "");
  EXPECT_TRUE(StringUtil::stringsAreEqual("Élan", "éLAN", false));
  EXPECT_EQ(StringUtil::trim("\x01 a b\n"), "a b");
  EXPECT_EQ(StringUtil::ftrim("\u00a0\x01 a é\n"), "\x01 a é");
  EXPECT_EQ(StringUtil::ftrim("\t "), "");
  EXPECT_EQ(StringUtil::trim(" "), "");
}

TEST(ObjectUtil, ReadsLooseValues) {
  struct Case {
    Value value;
    int whole;
    double real;
    bool truth;
    const char* text;
  };
  for (const Case& c : {Case{{}, 7, 7.5, true, "none"},
                        {nullptr, 7, 7.5, true, "none"},
                        {"", 7, 7.5, true, "none"},
                        {"abc", 7, 7.5, true, "abc"},
                        {"12px", 12, 12, true, "12px"},
                        {" -1.5e2 ", -1, -150, true, " -1.5e2 "},
                        {"0x1F", 31, 0, true, "0x1F"},
                        {"FALSE", 7, 7.5, false, "FALSE"},
                        {0, 0, 0, false, "0"},
                        {false, 7, 7.5, false, "false"},
                        {4294967297.0, 1, 4294967297.0, true, "4294967297"}}) {
    EXPECT_EQ(ObjectUtil::toInt(c.value, 7), c.whole) << c.text;
    EXPECT_EQ(ObjectUtil::toNumber(c.value, 7.5), c.real) << c.text;
    EXPECT_EQ(ObjectUtil::toBoolean(c.value, true), c.truth) << c.text;
    EXPECT_EQ(ObjectUtil::toString(c.value, "none"), c.text);
  }
  EXPECT_EQ(ObjectUtil::toInt("-ffz", 7, 16), -255);
  EXPECT_EQ(ObjectUtil::toInt("0x", 7), 7);
  EXPECT_EQ(ObjectUtil::toArray("a,,b"), Value::list({"a", "", "b"}));
  for (const Value& other : {Value(), Value(""), Value(5)})
    EXPECT_EQ(ObjectUtil::toArray(other, Value::list()), Value::list());
}

TEST(ObjectUtil, CopiesPlainData) {
  Value shared = Value::map({{"x", 1}});
  Value source = Value::map({{"a", shared}, {"list", Value::list({shared, 2.5, "text", nullptr})}});
  Value copy = ObjectUtil::cloneObject(source);
  EXPECT_EQ(copy, source);
  Value inner = copy["a"];
  inner.set("x", 5);
  EXPECT_EQ(copy["list"][0]["x"].number(), 5) << "held twice, shared in the copy too";
  EXPECT_EQ(source["a"]["x"].number(), 1);
  for (const Value& empty : {Value(), Value::map(), Value::list(), Value(3)})
    EXPECT_TRUE(ObjectUtil::cloneObject(empty).isUndefined());

  auto filled = [](bool typed, bool override) {
    Value target = Value::map({{"a", 1}, {"b", 0}});
    ObjectUtil::fromObject(target, Value::map({{"a", 5}, {"b", 6}, {"c", 7}}), typed, override);
    return target;
  };
  EXPECT_EQ(filled(true, true), Value::map({{"a", 5}, {"b", 6}}));
  EXPECT_EQ(filled(true, false), Value::map({{"a", 1}, {"b", 6}}));
  EXPECT_EQ(filled(false, false), Value::map({{"a", 1}, {"b", 6}, {"c", 7}}));
  ObjectUtil::mergeObjects(source, nullptr);

  struct Record {
    int moves = 20, score = 0;
    std::string name;
    void fields(platform::Fields& f) { f("moves", moves), f("score", score), f("name", name); }
  } record;
  ObjectUtil::fromObject(record, Value::map({{"moves", 5}, {"score", "6"}, {"name", "a"}, {"other", 1}}),
                         false);
  EXPECT_EQ(ObjectUtil::toObject(record), Value::map({{"moves", 20}, {"score", 6}, {"name", "a"}}));
  EXPECT_NE(ObjectUtil::getGUID(), ObjectUtil::getGUID());
}
