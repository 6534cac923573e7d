#include "tests/support/GameWorld.h"
#include "view/game/systems/HintSystem.h"

using namespace game;
using platform::Value;

using HintTest = GameWorld;

TEST_F(HintTest, FindsMoves) {
  auto rope = [](const char* type) {
    return Value::list({Value::map({{"col", 2}, {"row", 0}, {"type", type}})});
  };
  struct Case {
    const char* board;
    bool hasMove;
    Value ropes = Value::list();
  };
  for (const Case& c : {Case{"1 1 2 1", true},
                        {"2 1 3 2,3 2 1 3", false},
                        {"1 2 1 3,3 1 2 4", true},          // into a gap
                        {"1 2 3 4,2 1 4 3,1 4 3 2", true},  // the same upright
                        {"1 1 2 1", false, rope("rr")},
                        {"1 1 2 1", true, rope("rl")},  // not between those two
                        {"1* 1 2 1", true},             // the covered one stays
                        {"1 1 2 1*", false},
                        {"+5 2 3 4", true},
                        {"+5 = 3 4", false},
                        {"+5 b 3 4", false},
                        {"_ | 3 2", true},
                        {"_ 2 | 3", false}}) {
    play({.board = c.board, .settings = Value::map({{"moves", 9}, {"colors", 5}}), .over = c.ropes});
    EXPECT_EQ(board().hintSystem->hint(), c.hasMove) << c.board;
  }
}

TEST_F(HintTest, ShowsOneToWhoHesitates) {
  play({.board = "1 1 2 1,3 4 5 3,4 3 1 5"});
  auto glowing = [this] {
    std::string text;
    for (int column = 0; column < 4; ++column) text += gem(0, column).hinted() ? '*' : '.';
    return text;
  };
  seconds(4.9);
  EXPECT_EQ(glowing(), "....");
  seconds(0.2);
  EXPECT_EQ(glowing(), "**.*") << "the piece that the third one changes places with stays dark";
  press(middle({0, 0}));
  EXPECT_EQ(glowing(), ".*.*");
  board().hintSystem->hideHint();
  EXPECT_EQ(glowing(), "....");
}
