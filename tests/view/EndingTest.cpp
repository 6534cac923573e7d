#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "model/GameModel.h"
#include "tests/support/GameWorld.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/InputSystem.h"

using namespace game;
using platform::Value;

namespace {

class EndingTest : public GameWorld {
 protected:
  void deal(const std::string& board, int moves) {
    Value goal = Value::map({{"taskType", "collectCrates"}, {"amount", 1}});
    play({.board = board,
          .settings = Value::map({{"moves", moves}, {"colors", 5}, {"tasks", Value::list({goal})}})});
    Context::dispatcher()->on(GameEvent::END_GAME,
                              {*view, [this](const GameEvent& event) { ended = event.endType; }});
  }
  void win() { Context::gameModel().getTask(0)->achieved = 1; }
  std::string ended;
};

constexpr const char* BOARD = "1 2 3 4 5,2 1 4 5 3,1 3 1 2 4,3 4 5 1 2,4 5 2 3 1";

}  // namespace

TEST_F(EndingTest, MovesThatAreLeftGoOffAsSpecialPieces) {
  deal(BOARD, 6);
  win();
  swap({1, 1}, {2, 1});
  int waves = 0;
  Context::dispatcher()->on(GameEvent::FINAL_EXPLOSTION_BEGIN, {*view, [&] { ++waves; }});
  for (int i = 0; i < 60 && ended.empty(); ++i) seconds(1);
  EXPECT_EQ(ended, "endSuccess");
  EXPECT_EQ(waves, 2) << "three moves at a time";
  EXPECT_EQ(CallsMap::movesLeftAtEnding, 5);
  EXPECT_EQ(Context::gameModel().movesLeft(), 0);
}

TEST_F(EndingTest, EndsWhenNoPieceTakesAMove) {
  deal("3 5 5 3,5 5 3 5,5 3 5 3,3 5 3 5", 4);
  win();
  board().endingSystem->checkGameEnding();
  for (int i = 0; i < 60 && ended.empty(); ++i) seconds(1);
  EXPECT_EQ(ended, "endSuccess");
}

TEST_F(EndingTest, APauseDoesNotOpenTheFinaleToThePlayer) {
  deal(BOARD, 6);
  win();
  board().endingSystem->checkGameEnding();
  Context::dispatcher()->send(GameEvent::PAUSE_GAME, {.lockBoard = true});
  Context::dispatcher()->send(GameEvent::RESUME_GAME);
  EXPECT_TRUE(board().inputSystem->disabled);
}
