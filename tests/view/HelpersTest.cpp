#include <algorithm>

#include "controller/Context.h"
#include "tests/support/GameWorld.h"
#include "view/game/systems/HintSystem.h"

using namespace game;
using platform::Value;

using HelpersTest = GameWorld;

TEST_F(HelpersTest, ShufflesABoardWithoutMove) {
  Value goal = Value::map({{"taskType", "collectCages"}, {"amount", 9}});
  play({.board = "1 2 3 1b,2 3 1 2,3 1 2 3*",
        .settings = Value::map({{"moves", 9}, {"colors", 3}, {"tasks", Value::list({goal})}})});
  ASSERT_FALSE(board().hintSystem->hint());
  std::string before = colors();
  seconds(0.9);
  EXPECT_EQ(colors(), before) << "the player sees it for a moment";
  seconds(1.5);
  settle();
  EXPECT_TRUE(board().hintSystem->hint());
  EXPECT_EQ(gem(0, 3).color, SlotVO::COLOR_BLUEBERRY) << "keeps its slot";
  EXPECT_EQ(gem(2, 3).state(), Gem::ICED_STATE);
}
