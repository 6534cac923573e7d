#include "platform/base/Value.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace platform;

TEST(Value, ListsAndMapsAreSharedAndMapsKeepTheirOrder) {
  Value settings = Value::map({{"b", 1}, {"a", Value::list({1, 2})}});
  Value same = settings;
  same.set("c", "new");
  same["a"].size();
  Value list = settings["a"];
  list.push(3);
  EXPECT_EQ(settings["a"].size(), 3u);
  std::string keys;
  for (auto& [key, value] : settings.entries()) keys += key;
  EXPECT_EQ(keys, "bac");
  for (int i = 0; i < 40; ++i) settings.set(std::to_string(i), i);
  settings.erase("7");
  EXPECT_TRUE(settings["7"].isUndefined());
  EXPECT_EQ(same[39].number(), 39);
  EXPECT_EQ(same["c"].text(), "new");
}

TEST(Numbers, ComeFromTextsAndGoBack) {
  struct Case {
    const char* text;
    double strict;
  };
  for (auto [text, strict] :
       {Case{" 12 ", 12}, {"", 0}, {"0x1F", 31}, {"-1.5e2", -150}, {"12px", notGiven}, {"-", notGiven}}) {
    double got = strictNumber(text);
    EXPECT_TRUE(got == strict || (std::isnan(got) && std::isnan(strict))) << text << " gave " << got;
  }
  EXPECT_EQ(leadingNumber("12px"), 12);
  EXPECT_EQ(leadingNumber("px"), std::nullopt);
  EXPECT_EQ(toInt32(4294967297.9), 1);
  EXPECT_EQ(toInt32(-2.9), -2);
  EXPECT_EQ(toInt32(2147483648.0), -2147483648);
  EXPECT_EQ(toInt32(notGiven), 0);
  EXPECT_EQ(numberToText(0.1), "0.1");
  EXPECT_EQ(numberToText(1e15), "1000000000000000");
  EXPECT_EQ(roundHalfUp(-2.5), -2);
}
