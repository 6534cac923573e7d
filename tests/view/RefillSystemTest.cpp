#include "view/game/systems/RefillSystem.h"

#include <algorithm>
#include <map>

#include "controller/Context.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "platform/display/Image.h"
#include "tests/support/GameWorld.h"
#include "view/game/AnimalCharges.h"
#include "view/game/elements/AimGem.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/PredictionSystem.h"

using namespace game;
using namespace platform;

namespace {

struct RefillSystemTest : GameWorld {
  std::string rates() {  // the rarest first
    std::vector<int> all;
    for (int color = 1; color <= 6; ++color)
      if (int rate = board().refillSystem->getColorRate(color)) all.push_back(rate);
    std::ranges::sort(all);
    std::string text;
    for (int rate : all) text += (text.empty() ? "" : " ") + std::to_string(rate);
    return text;
  }
};

}  // namespace

TEST_F(RefillSystemTest, CodesBecomePieces) {
  struct {
    const char *code, *piece;  // kind, colour, cover, what lies below
  } cases[] = {{"2", "gem2"},
               {"_2", "rowBomb4"},
               {"|", "columnBomb1"},
               {"+2", "wrappedBomb2"},
               {"+1", "wrappedBomb2"},
               {"b", "blueberry101"},
               {"g", "silverc102"},
               {"G/", "goldc103locked"},
               {"B2", "movesBomb2"},
               {"?1*", "magicBall1iced"},
               {"1Xu", "gem1doubleLockedladybug"},
               {"$", "stone30"},
               {"=)", "blockerClosed0"},
               {"3", "gem1"}};
  for (const auto& test : cases) {
    play({.board = std::string("o ") + test.code, .settings = Value::map({{"colors", 2}})});
    const Gem& piece = gem(0, 1);
    EXPECT_EQ(piece.type() + std::to_string(piece.color) + piece.state() + piece.downstate(), test.piece)
        << test.code;
  }
}

TEST_F(RefillSystemTest, LargePiecesFillTheirSlots) {
  for (std::string board : {"A:1 A o,A A o", "K)1)4 K o,K K o"}) {
    play({.board = board});
    const auto& grid = this->board().gemsMatrix;
    for (Slot slot : {Slot{0, 1}, Slot{1, 0}, Slot{1, 1}})
      EXPECT_EQ(grid.get(slot.row, slot.column), grid.get(0, 0));
    EXPECT_EQ(gem(0, 2).type(), "gem");
  }
}

TEST_F(RefillSystemTest, SixPiecesOfOneColourComeAfterTheLastMove) {
  play({.board = "O - O - O - O - O,O - O - O - O - O"});
  Context::gameModel().movesLeft(0);
  board().startEngine();
  seconds(1);
  std::map<char, int> counts;
  for (char color : colors()) ++counts[color];
  int most = 0;
  for (char color = '1'; color <= '5'; ++color) most = std::max(most, counts[color]);
  EXPECT_GE(most, 6) << colors();
  EXPECT_EQ(counts['.'], 0);
}

TEST_F(RefillSystemTest, ColoursGetRareWhenThePlayerIsBehind) {
  struct {
    int colors;
    std::string_view mode;
    int behind;  // points
    const char* rates;
  } cases[] = {
      {5, "regular", -1, "20 20 20 20 20"},
      {5, "regular", 1, "10 22 22 22 22"},
      {5, "regular", 3, "5 23 23 23 23"},
      {5, "regular", 5, "1 24 24 24 24"},
      {5, "regular", 7, "1 10 29 29 29"},
      {5, "regular", 9, "1 5 31 31 31"},
      {5, "regular", 11, "1 1 32 32 32"},
      {3, "easy", -9, "10 45 45"},
      {3, "easy", 0, "10 10 80"},
      {3, "easy", 9, "1 10 89"},
      {2, "regular", 7, "1 10"},
      {5, "disabled", 9, "20 20 20 20 20"},
  };
  for (const auto& test : cases) {
    play({.board = "o o o,o o o,o o o", .settings = Value::map({{"colors", test.colors}})});
    board().predictionSystem->movesProgress = 0.5;
    board().predictionSystem->matchesProgress = 0.5 + test.behind / 100.0;
    RigModel::rigMode(test.mode);
    EXPECT_EQ(rates(), test.rates) << test.mode << " " << test.behind;
  }
  play({.board = "o o o,o o o,o o o", .settings = Value::map({{"colors", 3}})});
  board().endingSystem->endingInitiated = true;
  board().refillSystem->changeColorDropRate();
  EXPECT_EQ(rates(), "20 20 20 20 20") << "the finale has them all";
}

TEST_F(RefillSystemTest, WhatAnAnimalThrowsLandsOnItsAim) {
  play({.board = "1 2 3,2 3 1"});
  AnimalCharges& animals = *board().animalCharges;
  board().replace(gem(1, 1), make<AimGem>(&board(), 1, 1, 4));
  EXPECT_TRUE(animals.placeAims()) << "the player waits";
  animals.thrown(4, {});
  const auto& picture = dynamic_cast<const Image&>(*board().children().back());
  seconds(0.3);
  board().parent()->x += 300;  // the phone turns
  seconds(0.25);
  EXPECT_LT((centre(picture) - middle({1, 1})).length(), Gem::GEM_SLOT_SIZE.x);
  seconds(0.15);
  EXPECT_EQ(gem(1, 1).type(), "rowBomb");
  EXPECT_FALSE(animals.throwing());
  animals.thrown(4, {});  // there is no aim any more, and nobody waits for it
  EXPECT_FALSE(animals.throwing());
}
