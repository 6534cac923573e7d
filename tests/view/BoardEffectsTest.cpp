#include "view/game/manager/BoardEffects.h"

#include <map>

#include "controller/Context.h"
#include "core/managers/LayersManager.h"
#include "events/HelperEvent.h"
#include "events/IBoosterEvent.h"
#include "model/GameModel.h"
#include "tests/support/GameWorld.h"

using namespace game;
using namespace platform;

namespace {

class BoardEffectsTest : public GameWorld {
 protected:
  BoardEffectsTest() { play({.board = "1 1 3 3,3 3 1 1,3 3 4 3,4 5 3 2"}); }
  BoardEffects::Gems pieces(int most) {
    BoardEffects::Gems gems;
    for (auto [row, column] : slotsOf(board().gemsMatrix))
      if (int(gems.size()) < most) gems.push_back(board().gemsMatrix.get(row, column));
    return gems;
  }
  GameModel& model = Context::gameModel();
};

}  // namespace

TEST_F(BoardEffectsTest, MarksThePiecesThatChargeAnimals) {
  struct {
    std::string_view match;
    int marked;
  } cases[] = {{IBoosterEvent::MATCH_3.name, 0},
               {IBoosterEvent::MATCH_4.name, 4},
               {IBoosterEvent::MATCH_5.name, 5},
               {IBoosterEvent::MATCH_TL.name, 5}};
  for (auto [match, marked] : cases) {
    auto gems = pieces(6);
    for (auto& gem : gems) gem->generatePetal = false;
    BoardEffects::instance->allowPetalsForMatch(gems, match);
    for (int i = 0; i < 6; ++i) EXPECT_EQ(gems[size_t(i)]->generatePetal, i < marked) << match << i;
  }

  auto blown = pieces(16);
  BoardEffects::instance->allowPetalsForSomeGems(blown);
  std::map<int, int> petals;
  for (auto& gem : blown) {
    EXPECT_TRUE(gem->destroyedByBooster);
    petals[gem->color] += gem->generatePetal;
  }
  EXPECT_EQ(petals, (std::map<int, int>{{1, 1}, {2, 0}, {3, 3}, {4, 0}, {5, 0}}));

  gem(0, 0).state(Gem::ICED_STATE);
  BoardEffects::instance->slowingAnnounceDestruction(pieces(2));
  EXPECT_EQ(gem(0, 0).slowingAD, 0) << "covered";
  EXPECT_EQ(gem(0, 1).slowingAD, 3);
  BoardEffects::instance->blowBGEffect(gem(1, 1));
  BoardEffects::instance->blowRGEffect(gem(1, 2));
  EXPECT_EQ(gem(1, 1).color, 4);
  EXPECT_EQ(gem(1, 2).color, 1);
}

TEST_F(BoardEffectsTest, BlownBombsTakeMovesWhileTheLevelIsPlayed) {
  model.movesLeft(3);
  auto blow = [] { BoardEffects::instance->flyMovesBombParticles({{{100, 100}, 1}, {{200, 100}, 2}}); };
  blow();
  seconds(0.9);
  EXPECT_EQ(model.movesLeft(), 3);
  seconds(0.2);
  EXPECT_EQ(model.movesLeft(), 1);
  blow();
  seconds(1.1);
  EXPECT_EQ(model.movesLeft(), 0);

  model.movesLeft(3);
  blow();
  seconds(0.5);
  view->dispose();
  seconds(5);
  EXPECT_EQ(model.movesLeft(), 3) << "the level was left";
}

TEST_F(BoardEffectsTest, TheDragonFliesWithoutItsFigure) {
  std::string used;
  Context::dispatcher()->on(HelperEvent::HELPER_USED,
                            {board(), [&](const HelperEvent& event) { used += event.helper; }});
  int steps = 0;
  auto dragon = BoardEffects::instance->flyDragonEffect(1, {board(), [&] { ++steps; }});
  EXPECT_GT(dragon->x, 768);
  seconds(3.4);
  EXPECT_TRUE(dragon->stage());
  EXPECT_LT(dragon->x, 0);
  EXPECT_EQ(used, "");
  seconds(0.2);
  EXPECT_FALSE(dragon->stage());
  EXPECT_EQ(used, "dragon");
  EXPECT_NEAR(steps, 180, 1);
}

TEST_F(BoardEffectsTest, PraisesEachSizeOnceAMove) {
  int shown = 0;
  auto settle = [&](int destroyed) {
    model.gemsDestroyedThisMove = destroyed;
    BoardEffects::instance->encouragingMessageEffect2();
    shown += Context::layersManager().numChildren(core::LayersManager::PANELS_LAYER);
    seconds(0.75);
    EXPECT_EQ(Context::layersManager().numChildren(core::LayersManager::PANELS_LAYER), 0);
    return shown;
  };
  // The pack praises from 12, 20 and 30 pieces on.
  EXPECT_EQ(settle(11), 0);
  EXPECT_EQ(settle(12), 1);
  EXPECT_EQ(settle(15), 1);
  EXPECT_EQ(settle(31), 2);
  EXPECT_EQ(model.gemsDestroyedMessages, (std::vector<int>{0, -1, 2, -1, -1, -1}));

  model.gemsDestroyedThisMove = 20;
  BoardEffects::instance->encouragingMessageEffect2();
  BoardEffects::instance->announce("No match left");
  EXPECT_EQ(Context::layersManager().numChildren(core::LayersManager::PANELS_LAYER), 2)
      << "the praise isn't cut short";
}
