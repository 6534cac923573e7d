#include "controller/Context.h"
#include "events/JellyEvent.h"
#include "events/ScoreEvent.h"
#include "tests/support/GameWorld.h"
#include "view/game/BoardBottomLayer.h"
#include "view/game/JellyLayer.h"
#include "view/game/elements/Mole.h"
#include "view/game/systems/BoardUtils.h"

using namespace game;
using platform::Value;

using LayersTest = GameWorld;

TEST_F(LayersTest, SpinnersTurnWhatStandsOnThem) {
  mayLog("a spinner doesn't fit");
  auto spinner = [](int column, const char* type) {
    return Value::map({{"col", column}, {"row", 1}, {"type", type}});
  };
  play({.board = "1 2 3 4 5,2 1 4 5 3,1 5 1 2 4",
        .under = Value::list({spinner(0, "spinCW"), spinner(3, "spinCCW"), spinner(4, "spinCW")})});
  board().gemsMatrix.set(2, 1, nullptr);
  EXPECT_EQ(view->bottomLayer()->areaPositions().size(), 8u) << "the third one juts out of the board";
  Context::dispatcher()->send(GameEvent::ROTATE_GEM_SPINNERS);
  seconds(1);
  EXPECT_FALSE(view->bottomLayer()->allSpinnersStopped());
  EXPECT_EQ(colors(), "12345,21453,1.124");
  frames(7);
  EXPECT_TRUE(view->bottomLayer()->allSpinnersStopped());
  EXPECT_EQ(colors(), ".2345,.2434,.1152") << "the empty slot turned, too: what is above it falls";
}

TEST_F(LayersTest, AMolesHolesTurnWithTheTable) {
  play({.board = "M 2 3 4,2 3 4 5",
        .under = Value::list({Value::map({{"col", 0}, {"row", 0}, {"type", "spinCW"}})})});
  Context::dispatcher()->send(GameEvent::ROTATE_GEM_SPINNERS);
  seconds(1.12);
  auto& mole = dynamic_cast<Mole&>(gem(0, 1));
  EXPECT_EQ(*mole._positions, (Mole::Positions{{0, 1}}));
}

TEST_F(LayersTest, CoversGoLayerByLayer) {
  play({.board = "1j 2J 3d 4D 5e 1jJ 2,- - - 1 1 2 1"});
  std::vector<std::string> scored;
  Context::dispatcher()->on(ScoreEvent::SCORE_REMOVE_JELLY,
                            {*view, [&](const ScoreEvent& event) { scored.push_back(event.gemType); }});
  JellyLayer& layer = *board().boardUtils->jellyLayer;
  auto clear = [this](int column) {
    Context::dispatcher()->send(JellyEvent::CLEAR_JELLY, {.column = column});
    seconds(1);
  };
  EXPECT_EQ(layer.getItemsByType("jelly").size(), 2u) << "the first code counts";
  for (int column = 0; column < 7; ++column) clear(column);
  EXPECT_EQ(scored, (std::vector<std::string>{"jelly", "slime", "waterSpot", "jelly"}));
  EXPECT_EQ(layer.getItemsAll().size(), 2u);

  // A puddle over what is left of the slime: both have to go, and the puddle counts.
  Context::dispatcher()->send(JellyEvent::ADD_JELLY, {.column = 3, .jellyType = "waterSpot"});
  for (int column : {1, 3, 3, 3}) clear(column);
  EXPECT_EQ(scored.size(), 6u);
  EXPECT_EQ(scored.back(), "waterSpot");
  EXPECT_TRUE(layer.getItemsAll().empty());
}
