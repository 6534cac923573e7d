#include "model/LevelsModel.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "controller/Context.h"

using namespace game;
using platform::Value;

namespace {

Value row(int number, Value settings, const char* board = "o o,o o") {
  return Value::list({number, "tasks", Value::list({40, 70}), settings, board});
}

class LevelsModelTest : public testing::Test {
 protected:
  const LevelVO& load(Value settings, const char* board = "o o,o o") {
    levels->loadLevels(Value::list({row(1, settings, board)}));
    return *levels->getLevel(1);
  }
  std::shared_ptr<LevelsModel> levels = platform::make<LevelsModel>();
};

TEST_F(LevelsModelTest, FindsLevelsByNumber) {
  LevelsModel::MOVES_MODIFIER = 2;
  Value rows = Value::list();
  for (int number : {1, 4999, 5000, 9999, 10000})
    rows.push(row(number, Value::map({{"score", 999}, {"moves", 5}})));
  levels->loadLevels(rows);
  EXPECT_EQ(levels->levels().size(), 2);
  EXPECT_EQ(levels->tlevels().size(), 2);
  EXPECT_EQ(levels->getLevel(10000)->moves, 5);
  EXPECT_EQ(levels->getLevel(4999)->moves, 7);
  EXPECT_EQ(levels->getLevel(2), nullptr);
  EXPECT_EQ(levels->maxBatchedLevel(), 5000) << "one more than the highest";

  EXPECT_EQ(levels->getLevelThreshold(1, 1), 399);
  EXPECT_EQ(levels->getLevelThreshold(3, 1), 999);
  EXPECT_DOUBLE_EQ(levels->getLevelStarLimit(2, 1), 0.7);
  for (int star : {-1, 0, 4}) EXPECT_EQ(levels->getLevelThreshold(star, 1), 0);
  EXPECT_EQ(levels->getLevelThreshold(1, 77), 0) << "an unknown level";
  EXPECT_EQ(levels->getMode(77), "");
  levels->loadLevels({});
  EXPECT_EQ(levels->getLevel(1), nullptr);
}

TEST_F(LevelsModelTest, ReadsSettings) {
  const LevelVO& plain = load({});
  EXPECT_EQ(plain.wbucketHits, 3);
  EXPECT_EQ(plain.mapSlice, 1);
  EXPECT_EQ(plain.rigLevelIncrease, 2);
  EXPECT_TRUE(plain.bossThrow.empty());

  const LevelVO& level = load(
      Value::map({{"colors", 3},
                  {"wbucketHits", "0"},
                  {"spitterRotation", "false"},
                  {"IB_4", 9},
                  {"bossThrow", " snowball : 10, iced:5,sack:x"},
                  {"toughSpots", "2,1,5x:3,3,ED:1,2:2,1,20x"},
                  {"tasks", Value::list({Value::map({{"taskType", "collectCrates"}, {"amount", 4}})})}}));
  EXPECT_EQ(level.colors, (std::vector{1, 2, 3}));
  EXPECT_EQ(level.wbucketHits, 3);
  EXPECT_FALSE(level.spitterRotation);
  EXPECT_EQ(level.ibs[4], 9);
  EXPECT_EQ(level.tasks.at(0)->amount, 4);
  EXPECT_EQ(level.bossThrow.size(), 100);
  EXPECT_EQ(std::ranges::count(level.bossThrow, ""), 85);
  EXPECT_EQ(std::ranges::count(level.bossThrow, "snowball"), 10);
  EXPECT_EQ(level.toughSpots.at("2:1").multiplier, 20) << "the last one of a slot holds";
  EXPECT_EQ(level.toughSpots.at("3:3").multiplier, 0);
  EXPECT_EQ(level.toughSpots.at("0:0").multiplier, 1) << "two parts only";
}

TEST_F(LevelsModelTest, KnowsWhatALevelIsDrawnFrom) {
  auto atlases = [&](Value settings, const char* board) {
    load(settings, board);
    std::string names;
    for (const core::AtlasRecord& atlas : levels->gameAtlases(1)) names += atlas.name + " ";
    return names;
  };
  EXPECT_EQ(atlases({}, "o 2J,- O"), "");
  EXPECT_EQ(atlases(Value::map({{"mysteryRate", 2}}), "= ?,Ve f"),
            "game13 game4 game2 game12 game7 game6 game5 ");
  EXPECT_TRUE(levels->gameAtlases(77).empty());
}

TEST_F(LevelsModelTest, BearsWildData) {
  std::string huge;
  for (int i = 0; i < 40; ++i) huge += "o o o o o o o o o o o o,";
  const LevelVO& level = load(Value::map({{"colors", 1e9},
                                          {"moves", 2147483647},
                                          {"bossThrow", "egg:2000000000,::,:-4"},
                                          {"toughSpots", ":::"},
                                          {"tasks", 5}}),
                              huge.c_str());
  EXPECT_EQ(level.colors.size(), 6);
  EXPECT_EQ(level.layout.rows(), 9);
  EXPECT_EQ(level.layout.columns(8), 9);
  levels->loadLevels(Value::list({5, "x", Value(), Value::list()}));
  levels->loadLevels("rows");
}

TEST_F(LevelsModelTest, TakesMovesFromBuyersOnce) {
  Value rows = Value::list({row(1, Value::map({{"moves", 12}})), row(2, Value::map({{"moves", 12}})),
                            row(3, Value::map({{"moves", 30}})),
                            row(4, Value::map({{"moves", 30}, {"buyerMoves", 22}}))});
  levels->loadLevels(rows);
  levels->splitMoves();
  LevelsModel::movesSplitPercent = 20, LevelsModel::movesSplitMax = 3;
  levels->splitMoves(1);
  levels->splitMoves();
  std::vector<int> moves;
  for (const auto& [number, level] : levels->levels()) moves.push_back(level->moves);
  EXPECT_EQ(moves, (std::vector{12, 10, 27, 22}));
}

}  // namespace
