#include "view/game/AnimalCharges.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "platform/display/TextField.h"
#include "tests/support/GameWorld.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/game/systems/RefillSystem.h"

using namespace game;
using namespace platform;

namespace {

class AnimalChargesTest : public GameWorld {
 protected:
  AnimalCharges& playWith(const std::string& board, int limit, bool shown = true) {
    SetupMap::ALL_ANIMALS = true;
    Value goal = Value::map({{"taskType", "collectLadybugs"}, {"amount", 9}});
    Value settings = Value::map({{"tasks", Value::list({goal})}, {"IB_4", limit}});
    play({.board = board, .settings = settings, .hasAnimals = shown});
    return *this->board().animalCharges;
  }
  int count(std::string_view type) {
    int found = 0;
    for (auto [row, column] : slotsOf(board().gemsMatrix)) found += gem(row, column).type() == type;
    return found;
  }
};

}  // namespace

TEST_F(AnimalChargesTest, EachShapeSendsItsPetals) {
  struct {
    const char* board;
    Slot from, to;
    int petals;
  } cases[] = {{"4 4 1 5 2,5 1 4 2 3,2 3 1 5 1", {1, 2}, {0, 2}, 1},
               {"4 4 1 4 2,5 1 4 2 3,2 3 1 5 1", {1, 2}, {0, 2}, 4},
               {"4 4 1 4 4,5 1 4 2 3,2 3 1 5 1", {1, 2}, {0, 2}, 10},
               {"4 4 1 4 2,5 1 4 2 3,2 3 4 5 1", {0, 3}, {0, 2}, 7}};
  for (const auto& test : cases) {
    const AnimalCharge& bird = playWith(test.board, 50).animals[4];
    swap(test.from, test.to);
    seconds(0.6);
    EXPECT_EQ(bird.realCounter, test.petals) << test.board;
    EXPECT_EQ(bird.counter, 0);
    seconds(1.8);
    EXPECT_GE(bird.counter, test.petals) << "more when new pieces matched";
  }
}

TEST_F(AnimalChargesTest, AFullAnimalThrowsASpecialPiece) {
  for (bool shown : {true, false}) {
    AnimalCharges& animals = playWith("4 4 1 5 2,5 1 4 2 3,2 3 1 5 1", 8, shown);
    const AnimalCharge& bird = animals.animals[4];
    animals.charge(4, 7);
    swap({1, 2}, {0, 2});
    seconds(0.3);
    EXPECT_TRUE(bird.precharged);
    settle();
    EXPECT_TRUE(animals.throwing()) << "the player waits";
    swap({0, 0}, {0, 1});
    seconds(5);
    settle();
    EXPECT_FALSE(animals.throwing());
    EXPECT_EQ(count(Gem::ROW_BOMB_TYPE), 1);
    EXPECT_FALSE(bird.charged);
    EXPECT_LT(bird.counter, 8);
  }
}

TEST_F(AnimalChargesTest, ASwipeMadeMeanwhileCountsWhenItHasThrown) {
  AnimalCharges& animals = playWith("4 4 1 5 2,5 1 4 2 3,2 3 1 5 1,5 2 3 _ |", 8);
  animals.charge(4, 7);
  swap({1, 2}, {0, 2});
  settle();
  ASSERT_TRUE(animals.throwing());
  int moves = Context::gameModel().movesLeft();
  swap({3, 3}, {3, 4});  // special pieces need no line
  EXPECT_EQ(Context::gameModel().movesLeft(), moves);
  seconds(5);
  EXPECT_EQ(Context::gameModel().movesLeft(), moves - 1);
}

TEST_F(AnimalChargesTest, WhoIsBehindNeverWaitsLonger) {
  AnimalCharges& animals = playWith("4 4 1 5 2,5 1 4 2 3,2 3 1 5 1", 8);
  RigModel::rigMode(RigModel::RIG_MODE_REGULAR);
  PredictionSystem::rig_IB_Levels = Value::list({Value::list({9, 9, 9, 9}), Value::list({9, 9, 9, 6})});
  PredictionSystem::CHANGE_IB_LEVELS_FOR_REGULAR_RIG = true;
  for (auto [behind, limit] : {std::pair(0, 8), {1, 8}, {2, 6}}) {
    board().refillSystem->currentRigLevel = behind;
    animals.thrown(4, {});
    EXPECT_EQ(animals.animals[4].limit, limit) << behind;
  }
  animals.charge(4, 7);  // left over from a higher limit
  auto& sign = static_cast<Container&>(node("animal4"));
  EXPECT_EQ(static_cast<TextField&>(*sign.find("lblCounter")).text(), "1") << "the next petal charges it";
}
