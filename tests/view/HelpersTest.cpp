#include <algorithm>

#include "controller/Context.h"
#include "tests/support/GameWorld.h"
#include "view/game/systems/HelpersSystem.h"
#include "view/game/systems/HintSystem.h"

using namespace game;
using platform::Value;

using HelpersTest = GameWorld;

TEST_F(HelpersTest, ShufflesABoardWithoutMove) {
  play({.board = "1 2 3 1b,2 3 1 2,3 1 2 3*", .settings = Value::map({{"moves", 9}, {"colors", 3}})});
  ASSERT_FALSE(board().hintSystem->hint());
  std::string before = colors();
  EXPECT_TRUE(board().helpersSystem->checkReshuffle());
  seconds(0.9);
  EXPECT_EQ(colors(), before);
  seconds(1.5);
  settle();
  EXPECT_TRUE(board().hintSystem->hint());
  EXPECT_EQ(gem(0, 3).color, Gem::COLOR_BLUEBERRY) << "keeps its slot";
  EXPECT_EQ(gem(2, 3).state(), Gem::ICED_STATE);
}
