#include "view/game/Board.h"

#include "controller/Context.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "tests/support/GameWorld.h"
#include "view/game/AnimalCharges.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/HintSystem.h"
#include "view/game/systems/InputSystem.h"

using namespace game;
using namespace platform;

using BoardTest = GameWorld;

TEST_F(BoardTest, DealsWithoutLinesAndWithAMove) {
  auto hasLine = [this] {
    for (auto [row, column] : slotsOf(board().gemsMatrix))
      for (const auto& line : LINES_OF_THREE)
        if (BoardUtils::instance->sameGem(row, column, line)) return true;
    return false;
  };
  Value two = Value::map({{"colors", 2}}), one = Value::map({{"colors", 1}});
  play({.board = "o o o o o o,o o o o o o,o o o o o o,o o o o o o", .settings = two});
  EXPECT_FALSE(hasLine());
  EXPECT_TRUE(board().hintSystem->hint());
  play({.board = "1 1 1 2,2 o o 1"});
  EXPECT_TRUE(hasLine()) << "as the level wants it";
  play({.board = "o o o,o o o", .settings = one});
  EXPECT_TRUE(hasLine());
  play({.board = "1 2,3 4"});
  EXPECT_EQ(colors(), "12,34") << "no move at all: it stays";
}

// Else they would fall out of the first line.
TEST_F(BoardTest, PiecesAboveEmptySlotsFallBeforeTheFirstMove) {
  play({.board = "1 1 2 1 3,3 4 1 5 4,O O O O O,4 3 4 5 4"});
  EXPECT_TRUE(board().inputSystem->locked);
  settle();
  EXPECT_EQ(colors().find('.'), std::string::npos) << colors();
  EXPECT_FALSE(board().inputSystem->locked);
}

TEST_F(BoardTest, AMoveEndsOnAStableBoard) {
  play({.board = "1 2 3 4 1,1 3 2 4 3,2 1 4 3 3,3 2 1 4 4,1 2 3 4 5"});
  std::string order;
  Dispatcher& game = *Context::dispatcher();
  game.on(GameEvent::TRYING_MATCH, {board(), [&] { order += 'm'; }});
  game.on(GameEvent::BOARD_STABLE, {board(), [&] {
                                      order += board().inputSystem->locked ? 'S' : '?';
                                      order += board().state.obstaclesHasLaunched ? 'o' : '?';
                                    }});
  swap({2, 0}, {2, 1});
  frames(8);
  EXPECT_TRUE(board().engineRunning() && board().inputSystem->locked);
  EXPECT_EQ(order, "m") << "the first look for matches comes at once";
  frames(Board::ENGINE_TICK_LIMIT);
  EXPECT_EQ(order, "mm");
  settle();
  EXPECT_TRUE(order.ends_with("mmSo")) << "first the obstacles' turn: " << order;
  EXPECT_FALSE(board().inputSystem->locked);
  EXPECT_FALSE(board().state.obstaclesHasLaunched);
  EXPECT_EQ(Context::gameModel().movesLeft(), 29);
}

// An animal that is full needs a piece to aim at: one of its colour, else any that fills a single slot.
TEST_F(BoardTest, FullAnimalsGetTheirAims) {
  struct {
    const char* board;
    Slot aim;
  } cases[] = {{"1 2 1 2,2 1 4 1,1 2 1 2", {1, 2}}, {"A:1 A 1 2,A A 2 1,1 2 1 2", {0, 2}}};
  for (const auto& test : cases) {
    play({.board = test.board, .settings = Value::map({{"bossHits", 9}})});
    board().animalCharges->animals[4].charged = true;
    board().boardUtils->dispatchBoardEvent(BoardEvent::BOARD_STABLE);
    EXPECT_EQ(gem(test.aim.row, test.aim.column).type(), "aimGem") << test.board;
    EXPECT_TRUE(board().animalCharges->throwing());
  }
}

TEST_F(BoardTest, ShufflesABoardWithoutMovesUnlessItIsWon) {
  Value goal = Value::map({{"taskType", "collectItems"}, {"target", 1}, {"amount", 9}});
  for (bool won : {false, true}) {
    play({.board = "1 2,3 4", .settings = Value::map({{"tasks", Value::list({goal})}})});
    if (won) Context::gameModel().getTask(0)->achieved = 9;
    board().startEngine();
    settle();
    EXPECT_EQ(board().state.boardShuffling, !won);
    EXPECT_EQ(board().inputSystem->locked, !won) << "until the shuffle is over";
  }
}

TEST_F(BoardTest, BombsThatRanOutGoWhenThePlayerGetsMoreMoves) {
  play({.board = "B 2 1,2 B 3,3 1 2", .settings = Value::map({{"bombMoves", 3}})});
  std::static_pointer_cast<MovesBomb>(board().gemsMatrix.get(0, 0))->moves(0);
  board().boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_ALL_ZERO_MBOMBS);
  EXPECT_FALSE(board().gemsMatrix.get(0, 0));
  EXPECT_EQ(gem(1, 1).type(), "movesBomb");
  settle();
  EXPECT_TRUE(board().gemsMatrix.get(0, 0));
}

TEST_F(BoardTest, ABombThatBlowsOnAStableBoardBringsNoSecondTurn) {
  play({.board = "B5 2 1 2,2 1 2 4,c 3 4 3", .settings = Value::map({{"bombMoves", 3}})});
  std::static_pointer_cast<MovesBomb>(board().gemsMatrix.get(0, 0))->moves(0);
  std::static_pointer_cast<MovesBomb>(board().gemsMatrix.get(0, 0))->blow();
  seconds(1);
  settle();
  EXPECT_TRUE(board().gemsMatrix.get(0, 0)) << "the hole is filled";
  int webs = 0;
  for (auto [row, column] : slotsOf(board().gemsMatrix)) webs += gem(row, column).type() == "virus";
  EXPECT_EQ(webs, 1);
}
