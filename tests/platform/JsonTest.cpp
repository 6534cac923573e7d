#include "platform/base/Json.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(Json, ReadsAndWritesTheSameText) {
  for (const char* text :
       {"null", "true", "-12", "0.1", "1e+300", "\"\"", "[]", "{}", "[[],{},[{}]]", "123456789012",
        R"({"b":1,"a":[1,2.5,null,false],"":"x"})", R"("\"\\\n\t\u0001é€😀")"}) {
    auto value = parseJson(text);
    ASSERT_TRUE(value) << text << ": " << value.error();
    EXPECT_EQ(writeJson(*value), text);
  }
  EXPECT_EQ(writeJson(*parseJson(" { \"gift\" : \"life\" , \"qty\":[1 ,2]}\n"), JsonStyle::spaced),
            R"({"gift": "life", "qty": [1, 2]})");
  EXPECT_EQ(parseJson(R"("\u00e9\ud83d\ude00\/\ud83dx")")->text(), "é😀/\uFFFDx");
  EXPECT_EQ(*parseJson(R"({"a":1,"b":2,"a":3})"), Value::map({{"a", 3}, {"b", 2}}));
  EXPECT_EQ(writeJson(Value::map({{"a", {}}, {"b", notGiven}, {"c", std::make_shared<Object>()}})),
            R"({"b":null,"c":null})");
}

TEST(Json, SaysWhatIsWrongAndWhere) {
  struct Case {
    const char *text, *error;
  };
  for (auto [text, error] : {Case{"", "line 1, character 1: expected a value"},
                             {"{\"a\":1,\n  b}", "line 2, character 3: expected a key in quotes"},
                             {"{\"a\":1,\n}", "line 2, character 1: a comma too many"},
                             {"[1 2]", "line 1, character 4: expected ',' or ']'"},
                             {"[1,]", "line 1, character 4: expected a value"},
                             {"\"a", "line 1, character 3: the text has no closing quote"},
                             {"\"\\x\"", "line 1, character 3: unknown sign after a backslash"},
                             {"\"\\u12\"", "line 1, character 3: expected four hexadecimal digits"},
                             {"01", "line 1, character 3: a number starts with 0"},
                             {"1.", "line 1, character 3: expected a digit after the point"},
                             {"{} x", "line 1, character 4: expected the end of the text"}})
    EXPECT_EQ(parseJson(text).error(), error) << text;
  EXPECT_FALSE(parseJson(std::string(1000000, '[')));
  Value loop = Value::list();
  loop.push(loop);
  EXPECT_LT(writeJson(loop).size(), 1000u);
  loop.clear();
}
