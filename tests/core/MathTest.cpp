#include <gtest/gtest.h>

#include "core/utils/ArrayUtil.h"
#include "core/utils/MathUtil.h"
#include "core/utils/Rndm.h"

using namespace core;
using Ints = std::vector<int>;

TEST(MathUtil, RoundsByItsRules) {
  EXPECT_EQ(MathUtil::roundNumber(1.99, 1), 1.9);
  EXPECT_EQ(MathUtil::roundNumber(1.25, 1, MathUtil::ROUND_ROUND), 1.3);
  EXPECT_EQ(MathUtil::roundNumber(-1.25, 1, MathUtil::ROUND_ROUND), -1.2);
  EXPECT_EQ(MathUtil::roundNumber(1.01, 1, MathUtil::ROUND_CEIL), 1.1);
  EXPECT_DOUBLE_EQ(MathUtil::toPolar({-1, -1}).q, 45);
  EXPECT_EQ(MathUtil::toPolar({0, 0}).q, 0);
  EXPECT_EQ(MathUtil::toPolar({0, 3}).q, 90);

  struct Turn {
    double from, to;
  };
  for (auto [from, to] : {Turn{540, 180}, {-190, 170}, {190, -170}, {-180, -180}, {725, 5}})
    EXPECT_EQ(MathUtil::unwrapDegrees(from), to) << from;
  EXPECT_EQ(MathUtil::unwrapRadian(-std::numbers::pi), -std::numbers::pi);
  EXPECT_EQ(MathUtil::toHex(255), "ff000000");
  EXPECT_EQ(MathUtil::toHex(-2, true), "fffffffe");
}

TEST(MathUtil, DrawsWhatItPromises) {
  Ints seen(4), weighted(4);
  for (int i = 0; i < 6000; ++i) {
    ++seen.at(size_t(MathUtil::randomInt(1, 3)));
    ++weighted.at(size_t(*MathUtil::chanceQuantityFrom(Ints{0, 2, 0, 1})));
    ASSERT_LT(MathUtil::randomNumber(1, 3), 3);
    ASSERT_TRUE(MathUtil::flipCoin(1));
    platform::Point near = MathUtil::randomPositionCircle({5, 0}, 2, true, {0, 90});
    ASSERT_TRUE(near.x >= 5 && near.y >= 0 && (near - platform::Point{5, 0}).length() <= 2);
  }
  for (int n : {1, 2, 3}) EXPECT_NEAR(seen[size_t(n)], 2000, 200) << n;
  EXPECT_EQ(weighted[0] + weighted[2], 0);
  EXPECT_NEAR(weighted[1], 4000, 200);
  EXPECT_FALSE(MathUtil::chanceQuantityFrom(Ints{}));
  EXPECT_FALSE(MathUtil::chanceQuantityFrom(Ints{0, 0}));
}

// Levels that players have stored are made from these numbers.
TEST(Rndm, GivesTheSameForEver) {
  Rndm rdn;
  EXPECT_DOUBLE_EQ(rdn.random(), 16807 / 2147483647.0 + 2.33e-10);
  EXPECT_EQ(rdn.currentSeed(), 16807u);
  for (int i = 1; i < 10000; ++i) rdn.random();
  EXPECT_EQ(rdn.currentSeed(), 1043618065u);

  rdn.reset();
  rdn.item(Ints{});
  rdn.integer(5);
  EXPECT_EQ(rdn.currentSeed(), 282475249u) << "each of them draws once";
  rdn.seed(7);
  Ints once{1, 2, 3, 4, 5, 6}, again = once;
  rdn.shuffle(once);
  uint32_t after = rdn.currentSeed();
  rdn.reset();
  rdn.shuffle(again);
  EXPECT_EQ(once, again);
  Rndm counted(7);
  for (int i = 0; i < 6; ++i) counted.random();
  EXPECT_EQ(after, counted.currentSeed()) << "one draw for each element";
  EXPECT_EQ(MathUtil::chanceQuantityFrom(Ints{70, 25, 5}, &rdn),
            MathUtil::chanceQuantityFrom(Ints{70, 25, 5}, &counted));
}

TEST(ArrayUtil, ShufflesAndPicks) {
  const Ints numbers{1, 2, 3, 4, 5, 6, 7, 8};
  Ints shuffled = ArrayUtil::shuffle(numbers), inPlace = numbers;
  ArrayUtil::shuffleArray(inPlace);
  EXPECT_NE(shuffled, numbers);
  EXPECT_NE(inPlace, numbers);
  EXPECT_TRUE(std::ranges::is_permutation(shuffled, numbers));
  EXPECT_TRUE(std::ranges::is_permutation(inPlace, numbers));
  int taken = ArrayUtil::getRandomElement(inPlace, true);
  EXPECT_EQ(inPlace.size(), 7u);
  EXPECT_FALSE(ArrayUtil::arrayContainsValue(inPlace, taken));
  EXPECT_EQ(ArrayUtil::getRandomElement(std::vector<std::shared_ptr<int>>{}), nullptr);
}

TEST(ArrayUtil, FindsAndRemoves) {
  struct Item {
    int id;
    double value;
  };
  const std::vector<Item> items{{1, -3}, {2, -1}, {3, std::nan("")}, {4, -1}, {5, -3}};
  EXPECT_EQ(ArrayUtil::getMaxElement(items, &Item::value).id, 2);
  EXPECT_EQ(ArrayUtil::getMinElement(items, &Item::value).id, 1);
  EXPECT_DOUBLE_EQ(ArrayUtil::getAvgValue(items, &Item::value), -8 / 5.0);
  auto unique = ArrayUtil::getUniqueArrayByProperty(items, &Item::value);
  EXPECT_EQ(unique.at(1).id, 2);
  EXPECT_EQ(unique.size(), 3u);
  EXPECT_EQ(ArrayUtil::intersect(Ints{3, 1, 3, 2}, Ints{2, 3}), (Ints{3, 3, 2}));
  Ints numbers{2, 1, 2, 2, 3};
  ArrayUtil::removeValueFromArray(numbers, numbers[0]);
  EXPECT_EQ(numbers, (Ints{1, 3}));
}
