#include "platform/net/Amf3.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace platform;

namespace {

Bytes hex(std::string_view text) {
  Bytes bytes;
  std::string digits;
  for (char c : text) {
    if (c == ' ') continue;
    digits += c;
    if (digits.size() < 2) continue;
    bytes.push_back(uint8_t(std::stoi(digits, nullptr, 16)));
    digits.clear();
  }
  return bytes;
}

struct Case {
  const char* bytes;
  Value value;
};

}  // namespace

// The bytes are written down from the format's published description.
TEST(Amf3, WritesAndReadsThePublishedForm) {
  Value shared = Value::list({1});
  Value unnamed = Value::map({{"", 1}, {"a", 2}});
  const Case cases[] = {
      {"00", {}},
      {"01", nullptr},
      {"02", false},
      {"03", true},
      {"04 00", 0},
      {"04 7F", 127},
      {"04 81 00", 128},
      {"04 FF 7F", 16383},
      {"04 81 80 00", 16384},
      {"04 FF FF 7F", 2097151},
      {"04 80 C0 80 00", 2097152},
      {"04 BF FF FF FF", 268435455},
      {"05 41 B0 00 00 00 00 00 00", 268435456},
      {"04 C0 80 80 00", -268435456},
      {"05 C1 B0 00 00 01 00 00 00", -268435457},
      {"04 FF FF FF FF", -1},
      {"05 3F F8 00 00 00 00 00 00", 1.5},
      {"06 01", ""},
      {"06 0B 68 65 6C 6C 6F", "hello"},
      {"0C 07 01 02 03", Bytes{1, 2, 3}},
      {"09 01 01", Value::list()},
      {"0A 0B 01 01", Value::map()},
      {"09 07 01 06 03 61 06 00 01", Value::list({"a", "a", nullptr})},
      {"09 05 01 0A 0B 01 03 61 04 01 01 0A 01 00 06 00 01",
       Value::list({Value::map({{"a", 1}}), Value::map({{"a", "a"}})})},
      {"09 05 01 09 03 01 04 01 09 02", Value::list({shared, shared})},
      {"0A 1B 01 01 04 01 03 61 04 02 01", unnamed},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.bytes);
    EXPECT_EQ(writeAmf3(c.value), hex(c.bytes));
    auto read = readAmf3(hex(c.bytes));
    ASSERT_TRUE(read) << read.error();
    EXPECT_EQ(*read, c.value);
  }
  auto twice = readAmf3(hex("09 05 01 09 03 01 04 01 09 02"));
  EXPECT_TRUE((*twice)[0].same((*twice)[1]));
  EXPECT_TRUE(std::isnan(readAmf3(writeAmf3(notGiven))->number()));
}

TEST(Amf3, ReadsWhatOthersWrite) {
  const Case cases[] = {
      {"08 01 42 77 48 76 E8 00 00 00", 1.6e12},  // a date
      {"0B 09 3C 61 2F 3E", "<a/>"},
      {"09 03 03 61 04 05 01 04 07", Value::map({{"a", 5}, {"0", 7}})},  // a list with a named entry
      {"0A 23 05 56 6F 03 78 03 79 04 01 04 02", Value::map({{"x", 1}, {"y", 2}})},  // an object of a class
      {"0D 05 00 FF FF FF FF 00 00 00 02", Value::list({-1, 2})},                    // vectors
      {"0E 03 00 FF FF FF FF", Value::list({4294967295.0})},
      {"0F 03 00 3F F8 00 00 00 00 00 00", Value::list({1.5})},
      {"10 03 00 01 06 03 61", Value::list({"a"})},
      {"11 05 00 06 03 61 04 01 04 05 04 02", Value::map({{"a", 1}, {"5", 2}})},  // a dictionary
  };
  for (const Case& c : cases) {
    auto read = readAmf3(hex(c.bytes));
    ASSERT_TRUE(read) << c.bytes << ": " << read.error();
    EXPECT_EQ(*read, c.value) << c.bytes;
  }
}

TEST(Amf3, RefusesDamageAndBombs) {
  for (const char* bytes : {"", "04 80", "05 00", "06 0B 68", "06 02", "12", "09 FF FF FF FF 01", "09 02",
                            "09 03 01 09 00",  // a list that holds itself
                            "0A 07 03 61 00", "0A 0B 01 03 61", "0D 0F 00 00"})
    EXPECT_FALSE(readAmf3(hex(bytes))) << bytes;
  EXPECT_FALSE(readAmf3(Bytes(100000, 0x09)));
  Bytes deep;
  for (int i = 0; i < 100000; ++i) deep.insert(deep.end(), {0x09, 0x03, 0x01});
  EXPECT_FALSE(readAmf3(deep));
  // Each list holds the one before it twice: 60 of them stand for a tree of 2^60 leaves.
  Value tree = Value::list({1});
  for (int i = 0; i < 60; ++i) tree = Value::list({tree, tree});
  EXPECT_FALSE(readAmf3(writeAmf3(tree)));
}

namespace {

struct Record : Object {
  int score = 3;
  Value plain() const override { return Value::map({{"score", score}}); }
};

}  // namespace

TEST(Amf3, WritesRecordsByTheirPresentFieldsAndSurvivesLoops) {
  auto record = std::make_shared<Record>();
  Value stored = Value::map({{"profile", record}, {"again", record}, {"node", std::make_shared<Object>()}});
  record->score = 4;
  auto read = readAmf3(writeAmf3(stored));
  EXPECT_EQ(*read, Value::map({{"profile", Value::map({{"score", 4}})},
                               {"again", Value::map({{"score", 4}})},
                               {"node", nullptr}}));
  EXPECT_TRUE((*read)["profile"].same((*read)["again"]));

  Value loop = Value::list({1});
  loop.push(loop);
  EXPECT_EQ(*readAmf3(writeAmf3(loop)), Value::list({1, nullptr}));
  loop.clear();
}
