#include "model/UserModel.h"

#include "controller/SetupMap.h"
#include "model/EndGameLoopModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "tests/support/PlayerWorld.h"

using namespace game;
using platform::Value;

namespace {

Value list(std::initializer_list<Value> items) { return Value::list(items); }

class UserModelTest : public PlayerWorld {
 protected:
  UserModel& user = Context::userModel();

  void load(const Value& record) { user.loadUserData(record); }
  // What the device remembers for the next start.
  static Value remembered() {
    core::StorageManager storage(SetupMap::STORAGE_NAME);
    return storage.userData()["userData"];
  }
};

Value someResults() {
  return Value::map({{"userId", "7"},
                     {"coins", 100},
                     {"levelNums", list({1, 2, 4})},
                     {"highScores", list({900, 0, 500})},
                     {"levelStars", list({3, 0, 1})},
                     {"levelFails", list({0, 2, 1})},
                     {"closeAttempts", list({0, 1})},
                     {"qlevelNums", list({10002})},
                     {"quests", list({70})},
                     {"qlevelStars", list({2})},
                     {"qlevelFails", list({5})},
                     {"qlevelClose", list({1})}});
}

TEST_F(UserModelTest, KnowsProgressFromTheServersLists) {
  load(someResults());
  EXPECT_EQ(user.getBestScore(4), 500);
  EXPECT_EQ(user.getBestScore(10002), 70);
  EXPECT_EQ(user.user()->getLevelFails(1), 2);
  EXPECT_EQ(UserVO::at(user.user()->closeAttempts, 10001), 1);
  EXPECT_TRUE(user.user()->levelStars.contains(1)) << "played, though never won";
  EXPECT_FALSE(user.user()->levelStars.contains(2));
  EXPECT_EQ(user.getMaxCompletedLevel(), 4) << "of the map only";
  EXPECT_EQ(user.nextLevel(), 5);
  EXPECT_EQ(user.nextNewLevel(), 2);
  EXPECT_EQ(user.getOverallScore(), 1470);
  EXPECT_EQ(user.getStarsWon(4, 3), 2);
  EXPECT_EQ(user.getStarsWon(1, 2), 0);
  EXPECT_FALSE(user.userNeverPlayedQuests());
  EXPECT_EQ(UserVO(user.user()->toObject()).toObject(), user.user()->toObject());

  for (const Value& nonsense : {Value(), Value("x"), Value::map({{"levelNums", list({-1, "x", 1e12})}}),
                                Value::map({{"levelNums", list({1})}, {"levelStars", list({2e9})}})}) {
    load(nonsense);
    EXPECT_EQ(user.getOverallScore(), 0);
    EXPECT_LE(user.getLevelStars(1), 3);
  }
}

TEST_F(UserModelTest, SavesResults) {
  struct Case {
    int level, score, stars;
    const char* ending;
    int best, starsThen, fails, coins;
    const char* told;
  };
  for (auto [level, score, stars, ending, best, starsThen, fails, coins, said] : {
           Case{4, 800, 3, "endSuccess", 800, 3, 1, 105, "saveUserData[4,800,3,1,0]"},
           {4, 300, 1, "endSuccess", 500, 1, 1, 100, "saveUserData[4,300,1,1,0]"},
           {4, 0, 0, "endFail", 500, 1, 1, 100, "saveUserData[4,0,0,1,0]"},
           {2, 0, 0, "endFail", 0, 0, 3, 100, "saveUserData[2,0,0,3,1]"},
           {2, 0, 0, "endExit", 0, 0, 2, 100, "saveUserData[2,0,0,2,1]"},
           {3, 0, 0, "endMovesOut", 0, 0, 1, 100, "saveUserData[3,0,0,1,null]"},
           {10002, 90, 3, "endSuccess", 90, 3, 5, 102, "saveQuestData[10002,90,3,5,1]"},
       }) {
    SCOPED_TRACE(said);
    load(someResults());
    user.currentLevel = level;
    user.saveUserScore(score, stars, ending);
    EXPECT_EQ(user.getBestScore(level), best);
    EXPECT_EQ(user.getLevelStars(level), starsThen);
    EXPECT_EQ(user.user()->getLevelFails(level - 1), fails);
    EXPECT_EQ(user.coins(), coins);
    EXPECT_EQ(told(), said);
    EXPECT_EQ(UserVO(remembered()).highScores, user.user()->highScores);
  }
  Context::endGameLoopModel().isSetStarted = true;
  int coins = user.coins();
  user.saveUserScore(500, 3);
  EXPECT_EQ(told(), "") << "the loop's levels have calls of their own";
  EXPECT_EQ(user.coins(), coins) << "and rewards";
  EXPECT_EQ(user.getBestScore(10002), 90) << "the map's results would be gone at the next start";
}

TEST_F(UserModelTest, ExperienceRaisesTheLevelAndFillsUpLives) {
  UserModel::EXPERIENCE_LEVELS =
      list({list({0, 0, 0}), list({10, 0, 0}), list({20, 1, 5}), list({90, 2, 7})});
  Context::livesModel().removeLife();
  user.currentLevel = 1;
  user.saveUserScore(259, 0);
  EXPECT_EQ(user.points(), 25);
  EXPECT_EQ(user.xpLevel(), 3);
  EXPECT_EQ(user.cash(), 2) << "only the new level's award";
  EXPECT_EQ(user.coins(), 7);
  EXPECT_EQ(Context::livesModel().fullLives(), 4);
}

TEST_F(UserModelTest, TimesOfAttemptsSurviveReloadsAndRestarts) {
  using Times = UserVO::ByLevel<int64_t>;
  user.user()->levelFirstAttempts = {{0, 5}, {1, 9999}};
  load(Value::map({{"currentTime", 1000}}));
  EXPECT_EQ(user.user()->levelFirstAttempts, (Times{{0, 5}, {1, 1000}})) << "the clock was ahead";
  user.user()->levelLastAttempts[0] = 6;
  Context::livesModel().removeLife();  // saves nothing of the player's itself
  EXPECT_EQ(UserVO(remembered()).levelLastAttempts, (Times{{0, 6}}));
  seconds(3.1);
  EXPECT_EQ(user.user()->currentTime, 1003);
  platform::machine().clock.advance(600);
  EXPECT_EQ(user.user()->currentTime, 1603) << "the page lay in the background";
  load({});
  EXPECT_EQ(user.user()->currentTime, platform::machine().clock.sinceEpoch() / 1000) << "no server tells";
}

TEST_F(UserModelTest, QuestsAreDoneInTheirOrder) {
  auto row = [](int number) {
    return list({number, "tasks", list({40, 70}), Value::map({{"quid", "q"}}), "o o,o o"});
  };
  Context::levelsModel().loadLevels(list({row(10003), row(10001), row(10002), row(1)}));
  Context::levelsModel().loadQuests(
      list({Value::map({{"id", "p"}}), Value::map({{"id", "q"}, {"number", 2}})}));
  UserModel::QuestPtr quest = user.getQuestByLevelNo(10002);
  ASSERT_TRUE(quest);
  EXPECT_EQ(quest->id, "q");
  struct Case {
    std::vector<int> won;
    int next;
  };
  for (const auto& [won, next] :
       {Case{{}, 10001}, {{10001}, 10002}, {{10002}, 10003}, {{10001, 10003}, 10003}}) {
    user.user()->levelStars.clear();
    for (int level : won) user.user()->levelStars[level - 1] = 1;
    EXPECT_EQ(user.getNextQuestLevel("q"), next);
    EXPECT_EQ(user.getQuestProgress(*quest).completed, int(won.size()));
    EXPECT_FALSE(user.isQuestCompleted(*quest));
  }
  user.user()->levelStars = {{10000, 1}, {10001, 2}, {10002, 3}};
  EXPECT_TRUE(user.isQuestCompleted(*quest));
}

TEST_F(UserModelTest, SpendsWhatThereIs) {
  load(someResults());
  auto changes = Heard<UserEvent>::on(UserEvent::USER_DATA_CHANGE);
  EXPECT_TRUE(user.removeCoins(0));
  EXPECT_FALSE(user.removeCoins(101));
  EXPECT_FALSE(user.removeCash(1));
  EXPECT_EQ(changes->times, 0);
  EXPECT_TRUE(user.removeCoins(30));
  user.alterCurrency(5, "cash");
  user.alterCurrency(5, "shells");
  EXPECT_EQ(user.coins(), 70);
  EXPECT_EQ(user.cash(), 5);
  EXPECT_EQ(changes->times, 2);
  EXPECT_EQ(told(), "removeCoins[30]");
  EXPECT_TRUE(user.rateGame());
  EXPECT_FALSE(user.rateGame());
  EXPECT_EQ(told(), "rateGame[\"OtherOS\"]");
}

TEST_F(UserModelTest, EachPlayerOfADeviceHasHisOwnSettings) {
  auto sounds = [this](const char* id) {
    user.setFacebookId(id);
    return Context::storageManager().userData()["sounds"];
  };
  sounds("anna");
  Context::storageManager().userData().set("sounds", false);
  EXPECT_EQ(sounds("ben"), false) << "he has chosen none yet";
  Context::storageManager().userData().set("sounds", true);
  EXPECT_EQ(sounds("anna"), false);
  EXPECT_EQ(sounds("ben"), true);
}

TEST_F(UserModelTest, ActiveTimeStandsWhileNobodyPlays) {
  Context::registerConfig(Value::map({{"ACTIVE_TIME_DURATION", 20}, {"ACTIVE_TIME_IDLE", 5}}));
  load({});
  seconds(8);
  EXPECT_FALSE(user.activeTimeRunning());
  EXPECT_EQ(user.activeTimeLeft(), 15);
  for (int i = 0; i < 5; ++i) {
    press({10, 10});
    seconds(4);
  }
  EXPECT_EQ(user.activeTimeLeft(), 0);
  press({10, 10});
  EXPECT_FALSE(user.activeTimeRunning()) << "a full one stays full";
}

}  // namespace
