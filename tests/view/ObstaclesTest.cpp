#include <map>

#include "controller/Context.h"
#include "events/GameEvent.h"
#include "events/HelperEvent.h"
#include "events/OpenAlertEvent.h"
#include "model/GameModel.h"
#include "tests/support/GameWorld.h"
#include "tests/support/Heard.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/CageD.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/systems/BoardUtils.h"

using namespace game;
using platform::Value;

namespace {

// Most boards have two columns in which no line can form. Beside them lies a move that nothing disturbs, so
// that they are never shuffled.
class ObstaclesTest : public GameWorld {
 protected:
  static Value goal(const char* type, int target = 0) {
    return Value::list({Value::map({{"taskType", type}, {"target", target}, {"amount", 1}})});
  }

  void playWith(TestLevel level) {
    level.settings.set("colors", 6);
    level.settings.set("moves", 50);
    if (!level.settings["tasks"]) level.settings.set("tasks", goal("collectCoins"));
    play(level);
  }

  // A match of that colour takes the piece in this slot; 0: a move that changes nothing there.
  void move(int color, Slot slot = {}) {
    if (color) {
      const GemPtr& gem = board().gemsMatrix.get(slot.row, slot.column);
      gem->color = color;
      board().boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {gem}, .userTriggered = true});
    } else {
      board().startEngine();
    }
    settle();
  }

  // How many there are of each kind and cover that isn't plain, by name: "mole 1, molehole 2".
  std::string census() {
    std::map<std::string, int> kinds;
    for (auto [row, column] : slotsOf(board().gemsMatrix))
      if (const GemPtr& gem = board().gemsMatrix.get(row, column))
        for (const std::string& kind : {gem->type(), gem->state()})
          if (!kind.empty() && kind != "gem") ++kinds[kind];
    std::string text;
    for (const auto& [kind, count] : kinds)
      text += (text.empty() ? "" : ", ") + kind + " " + std::to_string(count);
    return text;
  }
};

TEST_F(ObstaclesTest, WearDownBesideMatches) {
  struct Case {
    const char *slot, *moves, *kinds;  // colours of the matches beside it, and what stands there after each
  };
  for (const Case& c : {
           Case{"=", "1", "gem"},
           {"=)", "11", "blocker gem"},
           {"=)X", "111", "blockerClosed blockerClosed blocker"},
           {"$", "111", "stone2 stone1 gem"},
           {"V", "1110", "cage2 cage1 gem gem"},
           {"v", "1101", "caged2 caged1 caged2 caged1"},
           {"m", "1111", "mushroom2 mushroom1 mushroom0 mushroom0"},
           {"f", "11", "toadstool toadstool"},
           {"T", "1011", "tortoise1 tortoise2 tortoise1 gem"},
           {"k2:2", "122", "cbasketsmall cbasketsmall gem"},
           {"c", "1", "gem"},
           {"i", "1", "gem"},
           {"E", "1", "waterBucket"},
           {"t:1", "1", "spitter1"},
           {"L", "11", "vodoo gem"},
       }) {
    SCOPED_TRACE(c.slot);
    playWith({.board = "o o - 1 2 1," + std::string(c.slot) + " o - 3 1 4",
              .settings = Value::map({{"vdollHits", 2}})});
    std::string kinds;
    for (const char* color = c.moves; *color; ++color) {
      move(*color - '0', {1, 1});
      kinds += (kinds.empty() ? "" : " ") + gem(1, 0).type();
    }
    EXPECT_EQ(kinds, c.kinds);
    seconds(2);
    EXPECT_TRUE(gem(1, 0).child(0)->visible()) << "what was picked has grown again";
  }
}

TEST_F(ObstaclesTest, HaveTheirTurn) {
  struct Case {
    const char *name, *board, *moves, *census;  // matches in slot (1, 1)
    Value settings = Value::map();
    const char* mode = "tasks";
  };
  const char* plain = "1 2 1 3 1 2 1 3 1,2 1 2 1 3 1 2 1 2";
  for (const Case& c : {
           Case{"snow falls", plain, "00", "snowball 4",
                Value::map({{"snowBallDropNumber", 2}, {"snowBallMeltMoves", 2}})},
           {"and melts", plain, "000", "snowball 4",
            Value::map({{"snowBallDropNumber", 2}, {"snowBallMeltMoves", 2}})},
           {"a pig eats", "P o - 1 2 1,o o - 3 1 4", "0", "pig 1",
            Value::map({{"tasks", goal("collectItems", 1)}})},
           {"a mole digs", "M o - 1 1 2 1 3 2 3 3,o o - 3 4 5 5 4 5 1 2", "0000", "mole 1, molehole 2"},
           {"a web spreads", "c o - 1 2 1,o o - 3 1 4", "0", "virus 2"},
           {"not when one was torn", "c o - 1 2 1,c o - 3 1 4", "1", "virus 1"},
           {"a generator spins", "C o - 1 2 1,o o - 3 1 4", "1", "virus 1, virusGenerator 1"},
           {"a doll hops", "L o - 1 2 1,o o - 3 1 4", "0", "sack 1, vodoo 1"},
           {"a minion stings", "i o - 1 2 1,o o - 3 1 4", "00", "minion 1"},
           {"a nest of minions sleeps", "o o - 1 2 1,I o - 3 1 4", "0", "minionGenerator 1",
            Value::map({{"minionsThrown", 2}})},
           {"and wakes", "o o - 1 2 1,I o - 3 1 4", "1", "minion 2, minionGenerator 1",
            Value::map({{"minionsThrown", 2}})},
           {"a spitter nets its line", "t:3 6 3 1 2 1,o o - 3 1 4", "0", "spit 4, spitter3 1"},
           {"a trunk fills and spits", "W o - 1 2 1,o o - 3 1 4", "1111", "blueberry 3, wbucket 2"},
           {"a nest of tortoises", "o o - 1 2 1,n o - 3 1 4", "1", "tortoise2 1, tortoisenest 1"},
           {"a boss throws", "A A - 1 2 1,A A - 3 1 4", "0", "boss 4, iced 1",
            Value::map({{"bossHits", 5}, {"bossThrow", "iced:100"}}), "boss"},
       }) {
    SCOPED_TRACE(c.name);
    playWith({.board = c.board, .settings = c.settings, .mode = c.mode});
    for (const char* color = c.moves; *color; ++color) move(*color - '0', {1, 1});
    EXPECT_EQ(census(), c.census);
  }
}

// Hits that no match makes: m(allet), b(last), d(ragon), u: a bull.
TEST_F(ObstaclesTest, AreHitByBoosters) {
  struct Case {
    const char *slot, *hits, *census;
  };
  for (const Case& c : {
           Case{"=)", "m", ""},
           {"$", "m", ""},
           {"m", "d", ""},
           {"m", "b", ""},
           {"k2:4", "d", "cbasketsmall 1"},
           {"k2:4", "mm", ""},
           {"k2:4", "bbbb", "cbasketsmall 1"},
           {"M", "u", ""},
           {"M", "b", ""},
           {"C", "b", "virus 1, virusGenerator 1"},
           {"C", "m", ""},
           {"n", "m", "tortoise2 1, tortoisenest 1"},
           {"P", "u", "pigstun 1"},
           {"P", "m", ""},
           {"U", "du", "bull 1"},
           {"U", "m", ""},
           {"t:1", "b", "spit 1, spitter1 1"},
           {"t:1", "m", ""},
       }) {
    SCOPED_TRACE(std::string(c.slot) + " " + c.hits);
    playWith({.board = "o o - 1 2 1," + std::string(c.slot) + " o - 3 1 4",
              .settings = Value::map({{"pigXmoves", 2}})});
    for (const char* hit = c.hits; *hit; ++hit) {
      const GemPtr& target = board().gemsMatrix.get(1, 0);
      target->destroyedByBooster = *hit == 'b';
      if (*hit == 'm')
        board().boardUtils->dispatchBoardEvent(BoardEvent::SMASH_GEM, {target});
      else
        board().boardUtils->dispatchBoardEvent(
            BoardEvent::REMOVE_GEMS,
            {.gems = {target}, .removedByBull = *hit == 'u', .removedByDragon = *hit == 'd'});
      settle();
    }
    EXPECT_EQ(census(), c.census);
  }
}

// A large obstacle stands in four slots, and frees all of them when it goes.
TEST_F(ObstaclesTest, LargeOnes) {
  playWith({.board = "o o - 1 2 1,A:1 A - 3 1 4,A A - 5 6 5",
            .settings = Value::map({{"bossHits", 4}}),
            .mode = "boss"});
  auto boss = std::dynamic_pointer_cast<Boss>(board().gemsMatrix.get(2, 1));
  move(1, {0, 1});
  EXPECT_EQ(boss->matchesLeft(), 4) << "his own colour doesn't hurt him";
  move(2, {0, 1});
  EXPECT_EQ(boss->matchesLeft(), 3);
  board().boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {boss}});
  EXPECT_EQ(boss->matchesLeft(), 1) << "blasts hit twice";
  EXPECT_EQ(Context::gameModel().bossesLeft(), 1);
  board().boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {boss}});
  EXPECT_EQ(Context::gameModel().bossesLeft(), 0);
  settle();
  EXPECT_EQ(census(), "");

  playWith({.board = "o o - 1 2 1,K)1.2)2.4 K - 3 1 4,K K - 5 6 5"});
  auto basket = std::dynamic_pointer_cast<ColorBasket>(board().gemsMatrix.get(1, 1));
  auto dragon = [&] {
    board().boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS,
                                           {.gems = {basket}, .removedByDragon = true});
  };
  move(1, {0, 0});
  EXPECT_EQ(basket->matchesLeft(), 5);
  dragon();
  EXPECT_EQ(basket->matchesLeft(), 5) << "the dragon flies over two of its slots";
  dragon();
  EXPECT_EQ(basket->matchesLeft(), 3);
  EXPECT_FALSE(basket->hasColor(1));
  for (int i = 0; i < 2; ++i) board().boardUtils->dispatchBoardEvent(BoardEvent::SMASH_GEM, {basket});
  settle();
  EXPECT_EQ(census(), "");
}

TEST_F(ObstaclesTest, AMoleGoesFromHoleToHole) {
  playWith({.board = "1 2 3 1 2 - 5 6 5,2 M 1 2 3 - 6 5 4,3 1 2 3 1 - 1 2 1"});
  std::vector<Slot> places;
  for (int moves = 0; moves < 7; ++moves) {
    for (auto [row, column] : slotsOf(board().gemsMatrix))
      if (board().boardUtils->getType(row, column) == "mole") places.push_back({row, column});
    move(0);
  }
  ASSERT_EQ(places.size(), 7u);
  for (size_t i = 3; i < places.size(); ++i) {
    EXPECT_TRUE(places[i] == places[i - 3]) << "three moves lead round all holes: " << i;
    EXPECT_FALSE(places[i] == places[i - 1]) << i;
  }
}

TEST_F(ObstaclesTest, BullsThenSpinnersThenAllOthers) {
  playWith({.board = "1 2 1 U 3 4 - c o,3 1 4 5 5 6 - o o",
            .under = Value::list({Value::map({{"col", 4}, {"row", 0}, {"type", "spinCW"}})})});
  std::string atSpinners;
  Context::dispatcher()->on(GameEvent::ROTATE_GEM_SPINNERS,
                            {*view, [&] { atSpinners += gem(0, 0).type() + " " + census(); }});
  swap({1, 1}, {0, 1});
  settle();
  EXPECT_EQ(atSpinners, "bull bull 1, virus 1");
  EXPECT_EQ(census(), "bull 1, virus 2");
}

TEST_F(ObstaclesTest, TheBoardWaitsForABull) {
  constexpr Slot places[] = {{2, 1}, {2, 0}};
  auto stable = Heard<GameEvent>::on(GameEvent::BOARD_STABLE);
  for (bool pullsOther : {false, true}) {  // the same swap, by the piece that makes the line and by the other
    playWith({.board = "g -,5 -,2 1,1 -,1 -,U -"});
    stable->times = 0;
    swap(places[pullsOther], places[!pullsOther]);
    settle();
    EXPECT_EQ(census(), "bull 1") << "it ran into the coin";
    EXPECT_EQ(stable->times, 1);
  }
}

TEST_F(ObstaclesTest, TwoBullsMayMeetWhenTheLevelEnds) {
  playWith({.board = "U 1 1 2 U,- - - 1 -"});
  swap({1, 3}, {0, 3});
  seconds(1.17);  // they run, and hold what is in their way: each other
}

TEST_F(ObstaclesTest, GoalsCountAllThatABullRunsOver) {
  Value all = Value::map({{"taskType", "collectAllItems"}, {"amount", 99}});
  playWith({.board = "U 1 1 2 1", .settings = Value::map({{"tasks", Value::list({all})}})});
  std::vector<GemPtr> hit;
  board().on(BoardEvent::REMOVE_GEMS, {board(), [&](const HitGems& event) {
                                         if (event.removedByBull) hit.push_back(event.gems[0]);
                                       }});
  swap({0, 4}, {0, 3});
  settle();
  EXPECT_EQ(hit.size(), 4u);
  for (const GemPtr& gem : hit) EXPECT_TRUE(gem->earlyDestroyForCollecting) << "in column " << gem->column;
}

TEST_F(ObstaclesTest, ADollWaitsForAnotherPieceWhereABlastWasFaster) {
  playWith({.board = "L o - 1 2 1,o o - 3 1 4"});
  board().startEngine();
  frames(30);  // it is in the air
  std::vector<GemPtr> hit{board().gemsMatrix.get(0, 1), board().gemsMatrix.get(1, 0)};
  EXPECT_TRUE(hit[0]->pawned || hit[1]->pawned);
  board().boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = hit});
  settle();
  for (int moves = 0; moves < 5 && census() != "sack 2, vodoo 1"; ++moves) move(0);  // it may hop back first
  EXPECT_EQ(census(), "sack 2, vodoo 1") << "one from each of its places";
}

TEST_F(ObstaclesTest, AThrownSackOpensBesideAMatchThoughThereIsNoDoll) {
  playWith({.board = "o o - 1 2 1,o o - 3 1 4"});
  board().boardUtils->transformGem(board().gemsMatrix.get(1, 0), Gem::SACK_STATE);
  move(1, {1, 1});
  EXPECT_EQ(census(), "");
}

TEST_F(ObstaclesTest, AWaspThatWaitsForItsSlotIsOutOfReach) {
  playWith({.board = "i o - 1 2 1,o o - 3 1 4"});
  board().startEngine();
  seconds(1.35);  // it is over its piece, which breaks now, slowly
  auto hit = [this](const GemPtr& gem) {
    gem->slowingAD = 3;
    gem->color = 1;
    board().boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {gem}, .userTriggered = true});
  };
  for (auto [row, column] : slotsOf(board().gemsMatrix))
    if (GemPtr gem = board().gemsMatrix.get(row, column); gem && gem->pawned) hit(gem);
  seconds(0.25);
  for (Slot beside : {Slot{0, 1}, {1, 0}}) hit(board().gemsMatrix.get(beside.row, beside.column));
  settle();
  EXPECT_EQ(census(), "minion 1");
}

TEST_F(ObstaclesTest, TheSlotOfAPigThatHidesMayBeTaken) {
  playWith(
      {.board = "P o - 1 2 1,o o - 3 1 4", .settings = Value::map({{"tasks", goal("collectItems", 1)}})});
  board().startEngine();
  frames(10);
  EXPECT_TRUE(board().state.pigsMoved);
  board().replace(gem(0, 0), make<Gem>(6, &board(), 0, 0));
  settle();
}

TEST_F(ObstaclesTest, WaitWhileABoosterIsUsed) {
  playWith({.board = "c o - 1 2 1,o o - 3 1 4"});
  Context::dispatcher()->send(HelperEvent::ACTIVATE_HELPER, {.helper = "smash"});
  press(middle({0, 4}));
  settle();
  EXPECT_EQ(census(), "virus 1");
  move(0);
  EXPECT_EQ(census(), "virus 2");
}

TEST_F(ObstaclesTest, MovesBombsTakeAMove) {
  playWith({.board = "B o - 1 2 1,o o - 3 1 4", .settings = Value::map({{"bombMoves", 1}})});
  swap({0, 4}, {1, 4});
  settle();
  seconds(2);
  EXPECT_EQ(census(), "");
  EXPECT_EQ(Context::gameModel().movesLeft(), 48);
}

TEST_F(ObstaclesTest, ABombMayTakeTheLastMove) {
  auto isOver = Heard<OpenAlertEvent>::on(OpenAlertEvent::OUT_OF_MOVES_ALERT);
  playWith({.board = "B o - 1 2 1,o o - 3 1 4,- - - - - -,- - 5 5 6 5",
            .settings = Value::map({{"bombMoves", 1}})});
  Context::gameModel().movesLeft(2);
  swap({0, 4}, {1, 4});
  settle();
  seconds(3);
  EXPECT_EQ(Context::gameModel().movesLeft(), 0);
  EXPECT_EQ(isOver->times, 1);
}

}  // namespace
