#include <cstdlib>
#include <map>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "tests/support/LevelWorld.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/elements/WaterBucket.h"

using namespace game;
using platform::Value;

namespace {

// Slots that a piece stands in, down and across.
Slot sizeOf(const Gem& gem) {
  if (gem.type() == Boss::BOSS_TYPE || gem.type() == ColorBasket::COLOR_BASKET_TYPE) return {2, 2};
  return gem.type() == WaterBucket::WBUCKET_TYPE ? Slot{2, 1} : Slot{1, 1};
}

class LevelsTest : public LevelWorld, public testing::WithParamInterface<int> {
 protected:
  void onTurn() override;
  void checkPiece(const Gem& gem, Slot at);
  void checkGap(Slot at);

  std::string turns;  // what the player saw
};

void LevelsTest::onTurn() {
  const auto& grid = board().gemsMatrix;
  turns += colors() + " " + std::to_string(Context::gameModel().score()) + "\n";
  for (Slot at : slotsOf(grid))
    if (const GemPtr& gem = grid.get(at.row, at.column))
      checkPiece(*gem, at);
    else if (board().levelData.get(at.row, at.column).exists())
      checkGap(at);
  for (const auto& child : board().children()) {
    auto gem = dynamic_cast<Gem*>(child.get());
    if (!gem || !gem->container() || board().hasVirus)
      continue;  // webs without their art leave what they cover
    EXPECT_EQ(grid.get(gem->row, gem->column).get(), gem) << gem->type() << " is left over";
  }
  for (const auto& task : Context::gameModel().tasks()) EXPECT_EQ(task->flyingLocks, 0);
}

void LevelsTest::checkPiece(const Gem& gem, Slot at) {
  Slot size = sizeOf(gem), part{at.row - gem.row, at.column - gem.column};
  EXPECT_FALSE(gem.removed() || gem.moving() || gem.dropping() || gem.disposed()) << gem.type();
  EXPECT_TRUE(part.row >= 0 && part.row < size.row && part.column >= 0 && part.column < size.column)
      << gem.type() << " of " << gem.row << ", " << gem.column << " in " << at.row << ", " << at.column;
  Slot last{gem.row + size.row - 1, gem.column + size.column - 1};
  EXPECT_EQ(board().gemsMatrix.get(last.row, last.column).get(), &gem) << gem.type();
}

// Nothing can come here: neither from straight above nor from the sides.
void LevelsTest::checkGap(Slot at) {
  auto exists = [&](int row, int column) { return board().levelData.get(row, column).exists(); };
  int above = at.row - 1;
  while (above >= 0 && !exists(above, at.column)) --above;
  EXPECT_GE(above, 0) << "no new piece in column " << at.column << ": " << colors();
  for (Slot from : {Slot{above, at.column}, {at.row - 1, at.column - 1}, {at.row - 1, at.column + 1}}) {
    const GemPtr& gem = board().gemsMatrix.get(from.row, from.column);
    EXPECT_TRUE(!gem || gem->isBlocking()) << at.row << ", " << at.column << " stays empty: " << colors();
  }
}

int games(int usual) {  // for a longer run: GAMES=100 ./test Levels
  const char* asked = std::getenv("GAMES");
  return asked ? std::atoi(asked) : usual;
}

// All kinds of pieces in one level, as chance puts them.
TestLevel anyMix(platform::Random& random) {
  auto any = [&](int count) { return int(random() * count); };
  static constexpr const char* codes[] = {"o", "o/", "oX", "o*",   "=",   "=)", "s",  "S",  "#", "C", "c",
                                          "B", "?",  "_4", "|1",   "+2",  "+3", "+5", "b",  "g", "G", "T",
                                          "V", "v",  "m",  "P",    "t:1", "M",  "ou", "n",  "U", "I", "i",
                                          "L", "f",  "E",  "k1:3", "oj",  "oJ", "oe", "od", "O", "-"};
  int rows = 5 + any(5), columns = 5 + any(5), filled = 40 + any(50);
  Grid<std::string> slots;
  for (int row = 0; row < rows; ++row) slots.addRow(std::vector<std::string>(size_t(columns), "o"));
  for (Slot at : slotsOf(slots))
    if (any(100) >= filled) slots.set(at.row, at.column, codes[any(int(std::size(codes)))]);
  auto putLarge = [&](Slot size, std::string code, const char* rest) {
    Slot at{any(rows - 1), any(columns - 1)};
    for (int i = 0; i < size.row * size.column; ++i)
      slots.set(at.row + i / size.column, at.column + i % size.column, std::exchange(code, rest));
  };
  bool boss = any(3) == 0;
  if (boss)
    putLarge({2, 2}, "A:1", "A");
  else if (any(3) == 0)
    putLarge({2, 2}, "K)1.2)3.3", "K");
  else if (any(3) == 0)
    putLarge({2, 1}, "W", "W");

  TestLevel level{.mode = boss ? "boss" : "tasks", .hasAnimals = true};
  for (int row = 0; row < rows; ++row) {
    if (row) level.board += ",";
    for (int column = 0; column < columns; ++column)
      level.board += (column ? " " : "") + slots.get(row, column);
  }
  auto lie = [&](Value& where, std::initializer_list<const char*> types) {
    for (const char* type : types)
      if (any(3) == 0)
        where.push(Value::map({{"col", any(columns - 1)}, {"row", any(rows - 1)}, {"type", type}}));
  };
  lie(level.under, {"spinCW", "spinCCW"});
  lie(level.over, {"rr", "rb"});
  for (const char* rate : {"bombRate", "crateRate", "crateRate2", "mysteryRate", "tortoiseRate",
                           "ladybugRate", "silverRate", "goldenRate", "waterBucketRate"})
    if (any(4) == 0) level.settings.set(rate, any(5));
  for (const char* setting : {"snowBallDropNumber", "snowBallMeltMoves", "pigXmoves", "spitterMovesIdle",
                              "minionsThrown", "bossHits", "vdollHits"})
    level.settings.set(setting, any(4) + (setting[0] != 's'));
  level.settings.set("bombMoves", 5 + any(10));
  level.settings.set("spitterRotation", any(2) == 0);
  level.settings.set("bossThrow", "iced:15, stone1:15, blocker:10, sack:10, locked:10");
  auto goal = [&](const char* type) {
    return Value::map({{"taskType", type}, {"target", 1 + any(5)}, {"amount", 5 + any(30)}});
  };
  level.settings.set("tasks", Value::list({goal("collectItems"), goal("collectCrates")}));
  return level;
}

constexpr int PARTS = 8;

}  // namespace

TEST_P(LevelsTest, ArePlayedToTheirEnd) {
  SetupMap::ACTIVE_RIG_SYSTEM = GetParam() % 2;
  std::vector<int> numbers;
  const LevelsModel& levels = Context::levelsModel();
  for (const auto* catalogue : {&levels.levels(), &levels.tlevels(), &levels.qlevels()})
    for (const auto& [number, level] : *catalogue) numbers.push_back(number);

  for (size_t i = size_t(GetParam()); i < numbers.size(); i += PARTS) {
    std::map<std::string, int> achieved;  // by goal, at best
    std::string first;                    // of its games
    for (int game = 0; game < games(4); ++game) {
      int seed = game == 1 ? 0 : game;  // the second one is the first once more
      SCOPED_TRACE("level " + std::to_string(numbers[i]) + ", seed " + std::to_string(seed));
      platform::machine().random.seed(uint64_t(seed));
      turns.clear();
      Result result = playToEnd(numbers[i], LevelPlayer(uint64_t(seed), seed % 2 ? 0 : 0.5));
      EXPECT_GT(result.moves, 0);
      EXPECT_EQ(result.won, Context::gameModel().isWon());
      EXPECT_EQ(result.won, result.stars > 0) << result.score;
      for (const auto& task : Context::gameModel().tasks()) {
        int& best = achieved[task->taskType + std::to_string(task->target)];
        best = std::max(best, task->achieved);
      }
      if (game == 0) first = turns;
      EXPECT_TRUE(game != 1 || turns == first) << turns << "before:\n" << first;
      if (HasFailure()) return;
    }
    for (const auto& [goal, best] : achieved) EXPECT_GT(best, 0) << "level " << numbers[i] << ": " << goal;
  }
}

TEST_P(LevelsTest, AnyMixOfPiecesComesToRest) {
  mayLog("a spinner doesn't fit");
  SetupMap::ALL_ANIMALS = true;
  for (int seed = GetParam(); seed < games(20) * PARTS; seed += PARTS) {
    platform::Random random{uint64_t(seed)};
    TestLevel level = anyMix(random);
    SCOPED_TRACE("seed " + std::to_string(seed) + ": " + level.board);
    isHasty = seed % 2;
    platform::machine().random.seed(uint64_t(seed));
    Context::userModel().loadUserData({});
    play(level);
    try {
      playToEnd(LevelPlayer(uint64_t(seed)));
    } catch (const std::exception& error) {
      ADD_FAILURE() << error.what();
    }
    if (HasFailure()) return;
  }
}

INSTANTIATE_TEST_SUITE_P(All, LevelsTest, testing::Range(0, PARTS));
