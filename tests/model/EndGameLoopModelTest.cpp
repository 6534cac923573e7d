#include "model/EndGameLoopModel.h"

#include <tuple>

#include "controller/Context.h"
#include "core/managers/StorageManager.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"
#include "tests/support/GameWorld.h"

using namespace game;
using namespace platform;

namespace {

constexpr const char* tables = R"({
  "LEVEL_POOL": {"EASY": [1, 2, 3, 777], "MEDIUM": [4, 5, 6], "HARD": [7]},
  "END_GAME": {"showEndGameArrowForXSets": 1, "info": [
    {"range": [1, 1], "numLevels": 6, "rewardLevels": [2, 4, 6], "winCoinReward": 5, "exactPreset": [0, 9],
     "rewards": [{"coins": 50, "lives": 60}, {"coins": "100"}, {"helpers": [{"helper": "smash", "amount": 1}]}],
     "difficultyProbability": [{"levelsRange": [1, 3], "difficultyChance": [1, 0, 0]},
                               {"levelsRange": [4, 5], "difficultyChance": [0, 1, 1]}]},
    {"range": [2, 99], "numLevels": 3, "rewardLevels": [3]}]}})";

class EndGameLoopTest : public GameWorld {
 protected:
  EndGameLoopTest() {
    Value levels = Value::list();
    for (int number = 1; number < 10; ++number)
      levels.push(Value::list({number, "tasks", Value::list(), Value::map(), "o o"}));
    Context::levelsModel().loadLevels(levels);
    Context::registerConfig(Value::map({{"LEVELS_BATCHING", Value::map({{"maxLevel", 9}})}}));
    passAllLevels(true);
    loop.loadGameData(*parseJson(tables));
  }
  void passAllLevels(bool passed) {
    user().levelStars.clear();
    user().levelStars[passed ? 8 : 7] = 1;
  }
  UserVO& user() { return *Context::userModel().user(); }
  Value stored(int step, int seed, int64_t expire = -1) {
    return Value::map({{"current_level", step},
                       {"completed_sets", 0},
                       {"seed", seed},
                       {"active", true},
                       {"expire", expire}});
  }
  std::vector<int> levels(int steps) {
    std::vector<int> numbers;
    for (int step = 1; step <= steps; ++step) {
      loop.loadData(stored(step, 1234561));
      loop.generateLevel();
      numbers.push_back(loop.currentLevelVO()->number);
    }
    return numbers;
  }
  void win() {
    loop.generateLevel();
    loop.run();
    loop.endGame(loop.currentLevelVO()->number, GameModel::END_SUCCESS);
  }
  Value saved() { return Context::storageManager().userData()["egl"]; }

  EndGameLoopModel& loop = Context::endGameLoopModel();
};

TEST_F(EndGameLoopTest, TheSeedFixesEachLevel) {
  std::vector<int> first = levels(6);
  EXPECT_EQ(levels(6), first);
  EXPECT_EQ(first[1], 9) << "a preset";
  std::ranges::sort(first);
  EXPECT_EQ(std::ranges::unique(first).size(), 0) << "none comes twice";
}

TEST_F(EndGameLoopTest, ASetFromItsFirstStepToItsLastGift) {
  loop.loadData(nullptr);
  EXPECT_TRUE(loop.isAvailable());
  EXPECT_FALSE(saved()["active"].boolean());
  int coins = user().coins;
  win();
  EXPECT_TRUE(saved()["active"].boolean());
  EXPECT_TRUE(loop.levelRewards().isNone());
  EXPECT_EQ(user().coins, coins += 5);
  win();
  for (int press = 0; press < 2; ++press) Context::dispatcher()->send(GameEvent::END_GAME_LOOP);
  EXPECT_EQ(user().coins, coins += 55) << "a gift is claimed once";
  EXPECT_TRUE(Context::livesModel().hasUnlimitedLives()) << "though the server can't be asked";

  loop.run();
  loop.endGame(1, GameModel::END_MOVESOUT);
  EXPECT_FALSE(loop.isSetStarted);
  loop.endGame(1, GameModel::END_EXIT);
  EXPECT_EQ(loop.attempt(), (std::vector{1, 0, 0, 0, 0, 0}));
  for (int step = 3; step <= 6; ++step) win();
  EXPECT_EQ(loop.currentLevel(), 7);
  Context::dispatcher()->send(GameEvent::END_GAME_LOOP);
  EXPECT_EQ(loop.currentSet(), 2);
  EXPECT_EQ(loop.currentLevel(), 1);
  EXPECT_EQ(loop.totalLevels(), 3);
  EXPECT_FALSE(loop.showEndGameArrow());
}

TEST_F(EndGameLoopTest, ASetClosesWhenNewLevelsCome) {
  passAllLevels(false);
  int64_t now = user().currentTime;
  loop.loadData(stored(3, 55, now + 10));
  EXPECT_EQ(loop.expireTimeOut(), 10);
  EXPECT_TRUE(loop.isAvailable());
  seconds(11);
  EXPECT_FALSE(loop.isAvailable());
  EXPECT_EQ(loop.currentLevel(), 1);
  EXPECT_EQ(loop.currentSet(), 1);

  loop.loadData(stored(3, 55, user().currentTime + 10));
  loop.generateLevel();
  loop.run();
  seconds(11);
  EXPECT_EQ(loop.currentLevel(), 3) << "he plays it already";

  loop.loadData(stored(3, 55, now - 10));
  EXPECT_FALSE(loop.isAvailable()) << "it was over before the start";
  Context::storageManager().userData().set("wonLevel", Value::map({{"step", 4}}));
  loop.loadData(stored(4, 55, now - 10));
  loop.endGame(1, GameModel::END_SUCCESS);
  EXPECT_EQ(loop.levelRewards()["coins"], "100") << "won before the program ended";
  EXPECT_FALSE(loop.isAvailable());
  Context::storageManager().userData().erase("wonLevel");
  passAllLevels(true);
  loop.loadData(stored(3, 55, now - 10));
  EXPECT_EQ(loop.expireTime(), -1);
  EXPECT_EQ(loop.currentLevel(), 3);
}

TEST_F(EndGameLoopTest, BearsWildData) {
  loop.loadData(stored(8, 55));
  EXPECT_EQ(loop.totalLevels(), 8) << "its last gift was never taken";
  EXPECT_EQ(loop.rewardLevels().back(), 8);
  Value wild = stored(2147483647, 7, -9e18);
  wild.set("history", Value::list({5, Value::list(), "x"}));
  loop.loadData(wild);
  loop.generateLevel();
  EXPECT_GT(loop.getAttemptsNo(), -1);
  loop.loadGameData(*parseJson(
      R"({"LEVEL_POOL": {"EASY": [], "HARD": [4]}, "END_GAME": {"info": [{"range": [1, 9], "numLevels": 2}]}})"));
  loop.loadData(stored(2, 5));
  loop.generateLevel();
  EXPECT_EQ(loop.currentLevelVO()->number, 4) << "nothing is said about its steps";
  loop.loadGameData(*parseJson(R"({"LEVEL_POOL": 3, "END_GAME": []})"));
  EXPECT_FALSE(loop.isAvailable());
}

TEST_F(EndGameLoopTest, BandsEndWithGifts) {
  loop.loadData(nullptr);
  struct Case {
    int step, index, start, end;
  };
  for (const Case& c : {Case{1, 0, 1, 2}, {3, 1, 3, 4}, {6, 2, 5, 6}, {7, 3, 7, 9999999}}) {
    auto band = loop.getLevelRewardParamsByLevelNo(c.step);
    EXPECT_EQ(std::tuple(band.index, band.startLevelNo, band.endLevelNo), std::tuple(c.index, c.start, c.end))
        << c.step;
  }
}

}  // namespace
