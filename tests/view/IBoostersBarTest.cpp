#include "view/bars/IBoostersBar.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "model/GameModel.h"
#include "tests/support/GameWorld.h"

using namespace game;
using namespace platform;

namespace {

class IBoostersBarTest : public GameWorld {
 protected:
  IBoostersBar& playWith(const std::string& board, int limit) {
    SetupMap::ALL_ANIMALS = true;
    if (bar) bar->dispose();
    std::array<int, 6> limits;
    limits.fill(limit);
    bar = root().add(make<IBoostersBar>(limits, 1)).get();
    Value goal = Value::map({{"taskType", "collectLadybugs"}, {"amount", 9}});
    play({.board = board, .settings = Value::map({{"tasks", Value::list({goal})}})});
    return *bar;
  }
  int count(std::string_view type) {
    int found = 0;
    for (auto [row, column] : slotsOf(board().gemsMatrix)) found += gem(row, column).type() == type;
    return found;
  }
  IBoostersBar* bar = nullptr;
};

}  // namespace

TEST_F(IBoostersBarTest, EachShapeSendsItsPetals) {
  struct {
    const char* board;
    Slot from, to;
    int petals;
  } cases[] = {{"4 4 1 5 2,5 1 4 2 3,2 3 1 5 1", {1, 2}, {0, 2}, 1},
               {"4 4 1 4 2,5 1 4 2 3,2 3 1 5 1", {1, 2}, {0, 2}, 4},
               {"4 4 1 4 4,5 1 4 2 3,2 3 1 5 1", {1, 2}, {0, 2}, 10},
               {"4 4 1 4 2,5 1 4 2 3,2 3 4 5 1", {0, 3}, {0, 2}, 7}};
  for (const auto& test : cases) {
    IBoosterView& bird = *playWith(test.board, 50).getBooster(4);
    swap(test.from, test.to);
    seconds(0.6);
    EXPECT_EQ(bird.realCounter, test.petals) << test.board;
    EXPECT_EQ(bird.counter(), 0);
    seconds(1.8);
    EXPECT_GE(bird.counter(), test.petals) << "more when new pieces matched";
  }
}

TEST_F(IBoostersBarTest, AFullAnimalThrowsASpecialPiece) {
  playWith("4 4 1 5 2,5 1 4 2 3,2 3 1 5 1", 8).forceChargeAnimal(4, 7);
  swap({1, 2}, {0, 2});
  seconds(0.3);
  EXPECT_TRUE(bar->getBooster(4)->precharged);
  EXPECT_EQ(bar->gemsForAiming[4].gem->color, 4);
  settle();
  EXPECT_GT(bar->aimGemsCounter, 0) << "the player waits";
  swap({0, 0}, {0, 1});
  seconds(5);
  settle();
  EXPECT_EQ(bar->aimGemsCounter, 0);
  EXPECT_EQ(bar->flyingBoostersCounter(), 0);
  EXPECT_EQ(count(Gem::ROW_BOMB_TYPE), 1);
  EXPECT_FALSE(bar->getBooster(4)->charged);
  EXPECT_LT(bar->getBooster(4)->counter(), 8);
}
