#include <set>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/utils/ArrayUtil.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "tests/support/GameWorld.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/elements/WaterBucket.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"

using namespace game;

namespace {

using Swap = std::array<Slot, 2>;

// A player who takes any move that he sees.
class LevelsTest : public GameWorld {
 protected:
  void playToEnd(int level);
  std::vector<Swap> swaps();
  void checkGrid(int level);
  bool takesSwaps() {
    const InputSystem& input = *board().inputSystem;
    return !board().engineRunning() && !input.locked && !input.disabled;
  }
  std::string boards;  // before each move
};

std::vector<Swap> LevelsTest::swaps() {
  const BoardUtils& utils = *board().boardUtils;
  Grid<GemPtr> future = board().gemsMatrix;
  auto makesLine = [&](Slot at) {
    return std::ranges::any_of(
        LINES_OF_THREE, [&](const auto& line) { return utils.sameGem(at.row, at.column, line, &future); });
  };
  std::vector<Swap> found;
  for (Slot at : slotsOf(future))
    for (Slot step : {Slot{0, 1}, Slot{1, 0}}) {
      Slot to{at.row + step.row, at.column + step.column}, pair[] = {{0, 0}, step};
      if (!utils.areMovable(at.row, at.column, pair) || !utils.areMovableWithRopes(at.row, at.column, pair))
        continue;
      GemPtr first = future.get(at.row, at.column), second = future.get(to.row, to.column);
      future.set(at.row, at.column, second), future.set(to.row, to.column, first);
      if (makesLine(at) || makesLine(to)) found.push_back({at, to});
      future.set(at.row, at.column, first), future.set(to.row, to.column, second);
    }
  return found;
}

void LevelsTest::checkGrid(int level) {
  std::set<Gem*> seen;
  for (auto [row, column] : slotsOf(board().gemsMatrix)) {
    Gem* gem = board().gemsMatrix.get(row, column).get();
    if (!gem) continue;
    bool isLarge = dynamic_cast<Boss*>(gem) || dynamic_cast<WaterBucket*>(gem) ||
                   gem->type() == ColorBasket::COLOR_BASKET_TYPE;
    EXPECT_FALSE(gem->removed()) << "level " << level;
    if (isLarge) continue;
    EXPECT_TRUE(gem->row == row && gem->column == column && seen.insert(gem).second)
        << "level " << level << ": " << gem->type() << " at " << row << ", " << column;
  }
}

void LevelsTest::playToEnd(int level) {
  play(level);
  GameModel& model = Context::gameModel();
  for (int waited = 0; model.started() && model.movesLeft() > 0;) {
    ASSERT_LT(waited, 120) << "level " << level << " stands still: " << colors();
    std::vector<Swap> moves = takesSwaps() ? swaps() : std::vector<Swap>();
    if (moves.empty()) {  // the finale, or a shuffle
      seconds(1);
      ++waited;
      continue;
    }
    waited = 0;
    checkGrid(level);
    boards += colors() + "\n";
    auto [from, to] = core::ArrayUtil::getRandomElement(moves);
    swap(from, to);
    settle();
  }
}

}  // namespace

TEST_F(LevelsTest, EveryLevelIsPlayedToItsEnd) {
  SetupMap::DEBUG_RIG_SYSTEM = false;
  const LevelsModel& levels = Context::levelsModel();
  for (const auto* catalogue : {&levels.levels(), &levels.tlevels(), &levels.qlevels()})
    for (const auto& [number, level] : *catalogue) playToEnd(number);
}

TEST_F(LevelsTest, TheSameChanceGivesTheSameGame) {
  std::string games[2];
  for (std::string& game : games) {
    platform::machine().random.seed(7);
    Context::userModel().loadUserData({});
    playToEnd(12);
    game = std::exchange(boards, {}) + std::to_string(Context::gameModel().score());
  }
  EXPECT_GT(games[0].size(), 1000u);
  EXPECT_EQ(games[0], games[1]);
}
