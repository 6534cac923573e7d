#include "view/game/elements/Gem.h"

#include "controller/Context.h"
#include "events/BoardEvent.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "tests/support/GameWorld.h"
#include "view/game/BoardConfig.h"
#include "view/game/elements/MagicBall.h"

using namespace game;
using namespace platform;

class GemTest : public GameWorld {
 protected:
  Gem& put(int color, Gem::Kind type = Gem::NORMAL_TYPE) {
    auto gem = make<Gem>(color, &board(), 1, 1, type);
    board().replace(this->gem(1, 1), gem);
    return *gem;
  }
};

constexpr const char* BOARD = "1 2 3 4,2 1 4 3,3 4 1 2,4 2 2 1";

TEST_F(GemTest, MovesAndFallsEndOnceAndInTheirOrder) {
  play({.board = BOARD});
  Gem& piece = gem(0, 0);
  std::string landed;
  Gem::Landed first(board(), [&] { landed += '1'; }), second(board(), [&] { landed += '2'; });
  EXPECT_FALSE(piece.moveTo(0, 0, first));
  piece.moveTo(2, 0, first);
  seconds(1.9 * BoardConfig::GEM_MOVE_TIME);
  EXPECT_EQ(landed, "") << "a slot has its time";
  seconds(0.2 * BoardConfig::GEM_MOVE_TIME);
  EXPECT_EQ(landed, "1");
  piece.moveTo(2, 3, first);
  piece.moveTo(3, 3, second, 0.5);
  EXPECT_EQ(landed, "11") << "the one before is finished";
  seconds(0.6);
  EXPECT_EQ(landed, "112");
  EXPECT_EQ(piece.y, 3 * Gem::GEM_SLOT_SIZE.y);

  piece.dropTo(1, 3, first);
  piece.dropTo(0, 3, second);
  EXPECT_EQ(landed, "1121");
  for (int i = 0; i < 60; ++i) piece.moveTick(1 / 60.0);
  EXPECT_EQ(landed, "11212");
  EXPECT_FALSE(piece.moving());
}

// How long a removed piece holds its slot.
TEST_F(GemTest, LeavesItsSlotInItsOwnTime) {
  struct {
    const char* goal;
    int color;
    Gem::Kind type;
    double slowing, delays;
  } cases[] = {{"collectItems", 2, Gem::NORMAL_TYPE, 0, 1},
               {"collectItems", 2, Gem::NORMAL_TYPE, 3, 3},
               {"collectItems", 0, Gem::GOLDC_TYPE, 0, 1},
               {"collectCoins", 0, Gem::GOLDC_TYPE, 0, 0.1},
               {"collectBlueberries", 0, Gem::BLUEBERRY_TYPE, 0, 0.5},
               {"collectBlueberries", 0, Gem::SILVERC_TYPE, 3, 0.5}};
  for (const auto& test : cases) {
    Value goal = Value::map({{"taskType", test.goal}, {"target", 1}, {"amount", 9}});
    play({.board = BOARD, .settings = Value::map({{"tasks", Value::list({goal})}})});
    Gem& piece = put(test.color, test.type);
    piece.slowingAD = test.slowing;
    int gone = 0;
    board().on(BoardEvent::GEM_DESTROYED, {board(), [&] { ++gone; }});
    piece.remove();
    piece.remove();
    double time = test.delays * BoardConfig::GEM_DESTROY_DELAY;
    frames(int(time * 60 - 0.1));
    EXPECT_EQ(gone, 0) << test.goal << " " << test.type;
    frames(2);
    EXPECT_EQ(gone, 1) << test.goal << " " << test.type;
  }
  settle();
  Gem& piece = put(1);
  piece.clearContainer();
  bool heard = false;
  board().on(BoardEvent::GEM_DESTROYED, {board(), [&] { heard = true; }});
  piece.dispose();
  EXPECT_FALSE(heard) << "another one has its slot";
}

TEST_F(GemTest, GoalsCountAPieceAtOnce) {
  Value goal = Value::map({{"taskType", "collectItems"}, {"target", 2}, {"amount", 9}});
  play({.board = BOARD, .settings = Value::map({{"tasks", Value::list({goal})}})});
  std::string counted;
  Context::dispatcher()->on(ScoreEvent::DESTROY_GEM, {board(), [&](const ScoreEvent& event) {
                                                        counted += std::to_string(event.countMult) + ";";
                                                      }});
  put(2).remove();
  EXPECT_EQ(counted, "1;");
  seconds(1);
  EXPECT_EQ(counted, "1;");
  Gem& dirty = put(2);
  dirty.state(Gem::DIRTY_STATE);
  dirty.remove();
  EXPECT_EQ(counted, "1;-1;") << "the mud has spoilt it";
}

TEST_F(GemTest, CoversHoldAPiece) {
  play({.board = BOARD});
  struct {
    Gem::Kind state;
    bool blocks;
    double matchesLeft;
  } cases[] = {{Gem::LOCKED_STATE, false, 2}, {Gem::DOUBLE_LOCKED_STATE, false, 3},
               {Gem::ICED_STATE, true, 2},    {Gem::DIRTY_STATE, false, 1},
               {Gem::SNOW_STATE, true, 1},    {Gem::SACK_STATE, false, 2},
               {Gem::SACK_STATE2, true, 2},   {Gem::SPIT_STATE, true, 1.5}};
  Gem& piece = gem(1, 1);
  for (const auto& test : cases) {
    piece.state(test.state);
    EXPECT_FALSE(piece.isMovable()) << test.state;
    EXPECT_EQ(piece.isBlocking(), test.blocks) << test.state;
    EXPECT_EQ(piece.matchesLeft(), test.matchesLeft) << test.state;
    seconds(1);
    piece.state({});
    EXPECT_TRUE(piece.isMovable() && !piece.isBlocking());
  }
}

TEST_F(GemTest, AGlowingPieceGoesOffWhenItStands) {
  play({.board = BOARD});
  Gem& piece = gem(1, 1);
  piece.exploding(true);
  seconds(BoardConfig::GEM_EXPLODING_DELAY - 0.1);
  piece.moveTo(0, 1, {}, 0.5);
  seconds(0.4);
  EXPECT_FALSE(piece.removed());
  seconds(0.3);
  EXPECT_TRUE(piece.removed());
}

TEST_F(GemTest, MagicBallsHoldSpecialPiecesStonesAndCrates) {
  play({.board = BOARD, .settings = Value::map({{"colors", 4}})});
  std::map<std::string, int> found;
  for (int i = 0; i < 400; ++i) {
    auto ball = make<MagicBall>(1, &board(), 1, 1);
    board().replace(gem(1, 1), ball);
    GemPtr content = ball->breakApart();
    ++found[content->isExplosive() ? "special" : content->type()];
    board().gemsMatrix.set(1, 1, content);
    releaseKept();
  }
  EXPECT_EQ(found.size(), 5) << "three kinds of stones";
  for (auto [type, share] :
       {std::pair{"special", 136}, {"stone1", 68}, {"stone2", 68}, {"stone3", 68}, {"blocker", 60}})
    EXPECT_NEAR(found[type], share, 30) << type;
}
