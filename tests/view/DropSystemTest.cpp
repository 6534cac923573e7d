#include "view/game/systems/DropSystem.h"

#include "tests/support/GameWorld.h"

using namespace game;

using DropSystemTest = GameWorld;

// Stones keep new pieces out.
TEST_F(DropSystemTest, PiecesFallAndSlide) {
  struct {
    const char *board, *settled;
  } cases[] = {
      {"s,1,2,O", "0,.,1,2"},
      {"s,1,-,-,O", "0,.,-,-,1"},   // over gaps
      {"s s,1 s,2 O", "00,.0,21"},  // sideways under a stone
      {"s s,1 2,3 O", "00,1.,32"},  // not where a piece comes from above
      {"s s,1 s,2 -,3 O", "00,.0,1-,32"},
      {"s s,1* 2/,O O", "00,1.,.2"},  // ice holds, ropes don't
  };
  for (const auto& test : cases) {
    play({.board = test.board});
    board().startEngine();
    settle();
    EXPECT_EQ(colors(), test.settled) << test.board;
  }
}

TEST_F(DropSystemTest, ASlotIsFreeAgainWhenWhatFellThereIsReplaced) {
  play({.board = "s,1,O"});
  board().startEngine();
  frames(2);
  GemPtr falling = board().reservedMatrix.get(2, 0);
  ASSERT_TRUE(falling);
  board().replace(*falling, platform::make<Gem>(2, &board(), 2, 0));
  settle();
  EXPECT_EQ(colors(), "0,.,2");
  EXPECT_FALSE(board().reservedMatrix.get(2, 0));
}
