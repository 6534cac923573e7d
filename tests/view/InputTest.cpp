#include "controller/Context.h"
#include "events/HelperEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "tests/support/GameWorld.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/InputSystem.h"

using namespace game;
using platform::Value;

namespace {

// No line stands; 1 in the second column can go down into one.
constexpr const char* BOARD = "1 2 3 4 5,2 1 4 5 3,1 3 1 2 4,3 4 5 1 2,4 5 2 3 1";

class InputTest : public GameWorld {
 protected:
  void deal(const std::string& board = BOARD, Value ropes = Value::list(), Value below = Value::list()) {
    Value goal = Value::map({{"taskType", "collectCrates"}, {"amount", 1}});  // never met
    Value settings = Value::map({{"moves", 9}, {"colors", 5}, {"tasks", Value::list({goal})}});
    play({.board = board, .settings = settings, .under = below, .over = ropes});
  }
  int moves() { return Context::gameModel().movesLeft(); }
  void use(const std::string& helper) {
    Context::dispatcher()->send(HelperEvent::ACTIVATE_HELPER, {.helper = helper});
  }
};

}  // namespace

TEST_F(InputTest, TapsAndSwipes) {
  deal();
  std::string before = colors();
  swap({0, 0}, {0, 1});  // no line comes of it
  seconds(0.5);
  swap({1, 1}, {2, 2});  // not side by side
  EXPECT_EQ(colors(), before);

  press(middle({0, 0}));
  EXPECT_TRUE(gem(0, 0).selected());
  press(middle({0, 0}));
  EXPECT_FALSE(gem(0, 0).selected()) << "a second tap lets it go";
  press(middle({0, 0}));
  press(middle({1, 1}));
  EXPECT_TRUE(gem(1, 1).selected() && !gem(0, 0).selected()) << "too far away for a swap";
  EXPECT_EQ(moves(), 9);
  begin(middle({2, 1}));
  EXPECT_EQ(moves(), 8) << "paid at once";
  EXPECT_EQ(colors().substr(6, 11), "2.453,1.124") << "both are on their way";
  settle();
  EXPECT_NE(colors(), before);
  EXPECT_GT(Context::gameModel().score(), 0);
}

TEST_F(InputTest, AQuickSwipeMeansThePieceBeside) {
  for (Slot to : {Slot{4, 1}, {9, 1}, {3, 2}}) {  // where the finger is when it is heard of again
    deal();
    swap({1, 1}, to);
    EXPECT_EQ(moves(), 8) << to.row << ", " << to.column;
  }
}

TEST_F(InputTest, ASwipeMayBeginAtTheSelectedPiece) {
  deal();
  press(middle({1, 1}));  // a swipe that was too short selects, too
  swap({1, 1}, {2, 1});
  EXPECT_EQ(moves(), 8);
}

TEST_F(InputTest, SpecialPiecesSwapWithoutLine) {
  struct Case {
    const char *first, *second;
    bool valid;
  };
  for (auto [first, second, valid] : {Case{"_", "|", true},
                                      {"_", "2", false},
                                      {"+5", "2", true},
                                      {"+5", "?2", true},
                                      {"+5", "B2", true},
                                      {"+5", "b", false},
                                      {"+3", "2", false}}) {
    deal(std::string(first) + " " + second + " 3 4,3 4 1 2,4 3 2 1");
    swap({0, 0}, {0, 1});
    EXPECT_EQ(moves(), valid ? 8 : 9) << first << " and " << second;
  }
}

TEST_F(InputTest, RopesStopAllButTheSwitch) {
  deal(BOARD, Value::list({Value::map({{"col", 1}, {"row", 1}, {"type", "rb"}})}));
  std::string before = colors();
  swap({1, 1}, {2, 1});
  seconds(0.5);
  EXPECT_EQ(colors(), before);
  Context::helpersModel().addLocalHelper("switch", 1);
  use("switch");
  swap({1, 1}, {2, 1});
  EXPECT_EQ(moves(), 9) << "a booster costs no move";
  EXPECT_EQ(Context::helpersModel().getAmount("switch"), 0);
  settle();
  EXPECT_NE(colors(), before);
  EXPECT_EQ(board().inputSystem->armed(), "");
}

TEST_F(InputTest, TheSwitchMarksItsFirstPiece) {
  deal();
  Context::helpersModel().addLocalHelper("switch", 1);
  use("switch");
  int before = board().count();
  press(middle({1, 1}));
  EXPECT_EQ(board().count(), before + 1) << "on the board: it turns with the phone, and lies below panels";
  press(middle({1, 1}));
  EXPECT_EQ(board().count(), before);
}

TEST_F(InputTest, BoostersHitWhatWasAimedAt) {
  struct Case {
    const char* helper;
    std::vector<Slot> hit;
  };
  for (const auto& [helper, hit] :
       {Case{"smash", {{3, 2}}}, {"wand", {{3, 2}}}, {"dragon", {{3, 0}, {3, 1}, {3, 2}, {3, 3}, {3, 4}}}}) {
    deal();
    std::vector<GemPtr> gems;
    for (auto [row, column] : hit) gems.push_back(board().gemsMatrix.get(row, column));
    Context::helpersModel().addLocalHelper(helper, 1);
    begin(middle({2, 2}));  // where the booster's button stood
    end(middle({2, 2}));
    use(helper);
    begin(middle({2, 2}));
    end(middle({2, 2}));
    EXPECT_EQ(board().inputSystem->armed(), helper) << "a double tap was meant for the button";
    press(middle({3, 2}));
    EXPECT_EQ(Context::helpersModel().getAmount(helper), 0) << helper;
    seconds(3);
    for (const GemPtr& gem : gems) EXPECT_TRUE(gem->removed()) << helper;
    settle();
    EXPECT_EQ(board().inputSystem->armed(), "") << helper;
  }
}

TEST_F(InputTest, SwappedPiecesKeepTheirSlotsOnTheWay) {
  deal("1 2 3 4 5,2 1 4 5 3,1 3 1 2 4,3 4 5 1 2,_ | 2 3 1");
  swap({1, 1}, {2, 1});
  swap({4, 0}, {4, 1});
  EXPECT_EQ(moves(), 8) << "one swap at a time";
  board().startEngine();  // as a booster does that is still at work
  settle();
  int lost = 0;
  for (const auto& child : board().children()) {
    auto* gem = dynamic_cast<Gem*>(child.get());
    lost += gem && board().gemsMatrix.get(gem->row, gem->column).get() != gem;
  }
  EXPECT_EQ(lost, 0) << "others fell into their slots";
}

TEST_F(InputTest, ASwipeThatComesALittleEarlyCountsWhenTheBoardOpens) {
  for (bool stands : {true, false}) {
    deal("1 2 3 4 5,2 1 4 5 3,1 3 1 2 4,3 4 5 1 _,4 5 2 3 |");
    swap({1, 1}, {2, 1});
    while (stands && !board().state.obstaclesHasLaunched) frames(1);  // the board isn't open yet
    swap({3, 4}, {4, 4});                                             // special pieces need no line
    EXPECT_EQ(moves(), 8);
    seconds(3);
    EXPECT_EQ(moves(), stands ? 7 : 8) << "not when pieces have gone since";
  }
}

TEST_F(InputTest, TheRowThatWillBurnIsLit) {
  deal();
  use("dragon");
  begin(middle({0, 0}));
  move(middle({3, 0}));  // a quick finger
  EXPECT_TRUE(gem(3, 4).selected());
}

TEST_F(InputTest, ABoosterNeverFollowsItsTargetElsewhere) {
  deal("1 2 3 4 5 1,2 1 4 5 3 2,1 3 1 2 4 5,3 4 5 1 3 4,4 5 2 3 1 5", Value::list(),
       Value::list({Value::map({{"col", 4}, {"row", 2}, {"type", "spinCW"}})}));
  swap({1, 1}, {2, 1});
  while (!board().state.obstaclesHasLaunched) frames(1);
  Context::helpersModel().addLocalHelper("dragon", 1);
  use("dragon");
  press(middle({2, 5}));  // the turntable carries it to the next row
  settle();
  EXPECT_EQ(board().inputSystem->armed(), "dragon");
  EXPECT_FALSE(gem(3, 5).selected());
  press(middle({2, 5}));
  EXPECT_EQ(board().inputSystem->armed(), "");
}

TEST_F(InputTest, WaitsWhileItMayNot) {
  deal();
  InputSystem& input = *board().inputSystem;
  for (bool InputSystem::*gate : {&InputSystem::locked, &InputSystem::disabled}) {
    input.*gate = true;
    swap({1, 1}, {2, 1});
    input.*gate = false;
  }
  EXPECT_EQ(moves(), 9);
}
