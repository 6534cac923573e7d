#include "view/game/systems/BoardUtils.h"

#include "tests/support/GameWorld.h"
#include "view/game/elements/AimGem.h"

using namespace game;

class BoardQueries : public GameWorld {
 protected:
  BoardUtils& utils() { return *BoardUtils::instance; }
};

constexpr std::string_view BOARD = "1 2 3 4 1,2 1 4 - 2,3 4 1 2 3,4 3 2 1 4,1 2 3 4 1";

TEST_F(BoardQueries, ALineTakesOnePieceOfEachKindOrNone) {
  play({.board = std::string(BOARD)});
  struct Case {
    const char* what;
    void (*change)(Gem&);
    bool lines;
    int color = 2;
  };
  static const Case cases[] = {
      {"plain", [](Gem&) {}, true},
      {"tied", [](Gem& gem) { gem.state(Gem::DOUBLE_LOCKED_STATE); }, true},
      {"under ice", [](Gem& gem) { gem.state(Gem::ICED_STATE); }, true},
      {"under a net", [](Gem& gem) { gem.setAnimatableState(Gem::SPIT_STATE, 0); }, true},
      {"in a cocoon", [](Gem& gem) { gem.coverWithSnow(3); }, false},
      {"in a sack", [](Gem& gem) { gem.state(Gem::SACK_STATE); }, false},
      {"special", [](Gem& gem) { gem.type(Gem::ROW_BOMB_TYPE); }, true},
      {"special of colour 5", [](Gem& gem) { gem.type(Gem::WRAPPED_BOMB_TYPE); }, false, 5},
      {"plain of colour 5", [](Gem&) {}, true, 5},
      {"on a spinner", [](Gem& gem) { gem.pawned = true; }, false},
      {"of another colour", [](Gem& gem) { gem.color = 1; }, false},
      {"colourless", [](Gem& gem) { gem.color = 0; }, false},
  };
  constexpr Slot row[] = {{0, 0}, {0, 1}, {0, 2}};
  for (const Case& test : cases) {
    for (int column = 0; column < 3; ++column) {
      auto gem = platform::make<Gem>(test.color, &board(), 4, column);
      board().replace(this->gem(4, column), gem);
    }
    test.change(gem(4, 1));
    EXPECT_EQ(utils().sameGem(4, 0, row), test.lines) << test.what;
  }
  board().replace(gem(4, 1), platform::make<AimGem>(&board(), 4, 1, 2));
  gem(4, 0).color = gem(4, 2).color = 2;
  EXPECT_FALSE(utils().sameGem(4, 0, row));
  EXPECT_TRUE(utils().sameGem(4, 0, row, nullptr, true)) << "aim pieces only when they are asked for";
  EXPECT_FALSE(utils().sameGem(4, 3, row)) << "beyond the edge";
}

TEST_F(BoardQueries, KnowsNeighboursHolesAndRopes) {
  using platform::Value;
  Value rope = Value::map({{"col", 1}, {"row", 0}, {"type", "rr"}});
  play({.board = std::string(BOARD), .over = Value::list({rope})});
  auto colorsAround = [&](int row, int column) {
    std::string colors;
    for (const GemPtr& gem : utils().getNeighbors(gem(row, column))) colors += std::to_string(gem->color);
    return colors;
  };
  EXPECT_EQ(colorsAround(1, 1), "2424") << "above, below, left, right";
  EXPECT_EQ(colorsAround(0, 3), "31") << "no slot below";
  EXPECT_EQ(utils().getNeighborsFromPos(1, 0, std::array{board().gemsMatrix.get(1, 1)}).size(), 2u);
  EXPECT_TRUE(utils().isInnerHole(1, 3));
  EXPECT_FALSE(utils().isInnerHole(0, 3));
  for (const platform::Rect& lit : utils().getBoardBubble()) EXPECT_FALSE(lit.contains({3.5, 1.5}));
  EXPECT_TRUE(utils().hasRopeBetween(0, 1, 0, 2));
  EXPECT_TRUE(utils().hasRopeBetween(0, 2, 0, 1));
  EXPECT_FALSE(utils().hasRopeBetween(0, 1, 1, 1));
  constexpr Slot swap[] = {{0, 1}, {0, 2}};
  EXPECT_FALSE(utils().areMovableWithRopes(0, 0, swap));
  EXPECT_TRUE(utils().areMovableWithRopes(1, 0, swap));
}

TEST_F(BoardQueries, APieceKeepsItsPlaceWhateverItTurnsInto) {
  play({.board = std::string(BOARD)});
  struct Case {
    std::string_view into, type, state;
    int color;
  };
  for (const Case& test : {Case{"iced", "gem", "iced", 1},
                           {"rowBomb", "rowBomb", "", 1},
                           {"egg", "egg", "", 0},
                           {"stone2", "stone2", "", 0},
                           {"blocker", "blocker", "", 0}}) {
    auto gem = platform::make<Gem>(1, &board(), 2, 2);
    board().replace(this->gem(2, 2), gem);
    utils().transformGem(gem, test.into);
    const Gem& result = this->gem(2, 2);
    EXPECT_EQ(result.type(), test.type);
    EXPECT_EQ(result.state(), test.state) << test.into;
    EXPECT_EQ(result.color, test.color) << test.into;
    EXPECT_EQ(&result == gem.get(), !gem->disposed()) << test.into;
  }
  EXPECT_TRUE(board().hasStones && board().hasBlockers);
}

TEST_F(BoardQueries, DrawsCandidatesFromPlainUncoveredPieces) {
  play({.board = "1 5 -,2/ 3 1*", .settings = {}});
  auto all = utils().getBoostersCandidates();
  EXPECT_EQ(all.size(), 3u);
  EXPECT_EQ(utils().getBoostersCandidates(9).size(), 3u) << "no more than there are";
  EXPECT_EQ(utils().getBoostersCandidates(0, true).size(), 1u) << "the finale spares colours 3 and 5";
}
