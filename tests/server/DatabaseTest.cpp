#include "server/Database.h"

#include <gtest/gtest.h>

using namespace game;

// On a full disk SQLite undoes a whole group by itself, and would keep what comes after that.
TEST(DatabaseTest, AGroupThatFailsLeavesNothing) {
  auto database =
      std::move(*Database::open("",
                                "CREATE TABLE things (name TEXT); INSERT INTO things VALUES ('old');"
                                "PRAGMA max_page_count = 3"));
  constexpr const char* add = "INSERT INTO things VALUES (?)";
  auto names = [&] {
    std::string names;
    for (const auto& row : database->run("SELECT name FROM things")) names += row[0].text() + " ";
    return names;
  };
  for (const char* wrong : {"no statement", add}) {
    EXPECT_FALSE(database->together([&] {
      database->run(add, {"before"});
      database->run(wrong, {std::string(100'000, 'x')});
      database->run(add, {"after"});
    }));
    EXPECT_EQ(names(), "old ") << wrong;
  }
  EXPECT_TRUE(database->together([&] { database->run(add, {"new"}); }));
  EXPECT_EQ(names(), "old new ");
}
