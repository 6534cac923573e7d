#include "view/game/systems/PredictionSystem.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/RigModel.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"
#include "tests/support/GameWorld.h"

using namespace game;
using namespace platform;

namespace {

Value json(const char* text) { return *parseJson(text); }

class PredictionSystemTest : public GameWorld {
 protected:
  UserVO& user() { return *Context::userModel().user(); }
  PredictionSystem& steering() { return *board().predictionSystem; }
};

TEST_F(PredictionSystemTest, ChoosesTheModeByEarlierAttempts) {
  RigModel::parseSegments(json(R"([
    {"levelsRange": [1, 9],
     "attempts": [{"range": [1, 2], "closeChance": [0, 1], "rigChance": 0},
                  {"range": [3, 9], "closeChance": [0.3, 0.34], "rigChance": 1}],
     "easyMode": {"attempts": [{"range": [1, 1], "easyModeChance": 1}, {"range": [2, 9], "easyModeChance": 0}],
                  "hoursAfterLastAttempt": 10, "hoursAfterFirstAttempt": 100,
                  "closeAttempts": 3, "failedAttempts": 8, "failedAttempts2": 5}}])"));
  play({.board = "1 2 3,2 3 1", .settings = json(R"({"colors": 3, "rigEnabled": 1})")});
  struct Case {
    int failed, close, session;
    double hoursSinceFirst, hoursSinceLast;
    std::string_view mode, family;
  };
  const Case cases[] = {
      {1, 1, 0, 200, 1, "disabled", "regular"},   // its chance is 0
      {3, 1, 0, 50, 1, "regular", "regular"},     // 0.33 of them were close
      {3, 3, 0, 50, 1, "disabled", "regular"},    // no row fits
      {5, 0, 0, 200, 11, "easy", "easy"},         // long ago, and lost often
      {4, 0, 0, 200, 11, "disabled", "regular"},  // not often enough
      {8, 0, 0, 50, 11, "easy", "easy"},         {8, 0, 0, 50, 9, "disabled", "regular"},  // hasn't rested
      {3, 3, 1, 50, 11, "regular", "easy"},
  };
  for (const Case& c : cases) {
    user().levelFails[0] = c.failed, user().closeAttempts[0] = c.close,
    user().levelSessionAttempts[0] = c.session;
    user().levelFirstAttempts[0] = user().currentTime - int64_t(c.hoursSinceFirst * 3600);
    user().levelLastAttempts[0] = user().currentTime - int64_t(c.hoursSinceLast * 3600);
    user().levelRigMode.clear();
    RigModel::checkRigMode(board().level());
    EXPECT_EQ(RigModel::rigMode(), c.mode) << RigModel::rigModeStats;
    EXPECT_EQ(user().levelRigMode[0], c.family) << RigModel::rigModeStats;
  }
  user().levelSessionAttempts[0] = 0, user().levelFails[0] = user().closeAttempts[0] = 0;
  RigModel::checkRigMode(board().level());
  EXPECT_EQ(RigModel::rigMode(), "easy") << "once easy, it stays so";

  user().levelStars[0] = 1;
  RigModel::probabilityforPassedLevel = json(R"({"disabled": 1e9})");
  RigModel::checkRigMode(board().level());
  EXPECT_EQ(RigModel::rigMode(), "disabled");
}

TEST_F(PredictionSystemTest, TwoColorsAreAlwaysSteered) {
  play({.board = "1 2 1,2 1 2", .settings = json(R"({"colors": 2})")});
  EXPECT_EQ(RigModel::rigMode(), "regular");
  EXPECT_TRUE(board().level().rigged);
}

Value steps = json(R"({
  "collectItems": 0.5, "collectCrates": 2, "collectCages": 1, "collectToadstools": 1, "collectCoins": 3,
  "collectGoldC": 1, "collectSilverC": 1, "collectSpiderwebs": 1, "collectWaterSpots": 1, "boss": 1,
  "locked": 2, "stone3": 4, "insideHoles": 10, "rope": 1})");

TEST_F(PredictionSystemTest, EstimatesTheWork) {
  PredictionSystem::requiredMovesByTaskType = steps;
  struct Case {
    const char *board, *goal;
    int amount, matches;
  };
  // Corners weigh 2, those of the lowest row 4.
  const Case cases[] = {
      {"1 2 3 1,3 1 2 3,1 2 3 1", "collectItems", 2, 1},
      {"1 2 3 1,3 1 2 3,1 2 3 1", "collectItems", 7, 4},  // four more have to come
      {"2 3 1,3 1 3,1 3 2", "collectItems", 2, 3},
      {"2 3 1 3,1 = 3 1,3 1 =) 3", "collectCrates", 3, 7},
      {"1 3 1 3,1 g g g,3 g G g,1 3 g 3,2 1 3 2", "collectCoins", 4, 10},
      {"1 3 1 2 3,1 f 3 f 1,2 1 1 3 1", "collectToadstools", 3, 3},
      {"1 3 1 2 3,1 f - f 1,2 1 1 3 1", "collectToadstools", 3, 13},
      {"1 3 1 3,3 e1 1 3,1 e1 3 1", "collectWaterSpots", 2, 2},
      {"1 3 1 3,3 c 1 3,1 1 3 1", "collectSpiderwebs", 3, 1},  // of new ones the table says nothing
      {"1 2 3 1,3 $ /1 3,1 2 3 1", "collectItems", 2, 7},
      {"1 2 3 1,3 $ /1 3,1 2 3 1", "collectMoles", 2, 0},
      {"1 3 1 3,3 A:1 A 3,1 A A 1,3 1 3 1", "", 0, 5},
  };
  for (const Case& c : cases) {
    Value goal = Value::map({{"taskType", c.goal}, {"target", 2}, {"amount", c.amount}});
    Value settings = Value::map({{"colors", 3}, {"bossHits", 5}, {"tasks", Value::list({goal})}});
    play({.board = c.board, .settings = settings, .mode = c.amount ? "tasks" : "boss"});
    EXPECT_EQ(steering().matchesRequired, c.matches) << c.board << " " << c.goal;
  }
}

TEST_F(PredictionSystemTest, FollowsThePlayer) {
  PredictionSystem::requiredMovesByTaskType = steps;
  Value goal = Value::map({{"taskType", "collectCrates"}, {"amount", 2}});
  play({.board = "= 1 2 =,1 2 1 2,2 1 2 1",
        .settings = Value::map({{"colors", 2}, {"moves", 20}, {"tasks", Value::list({goal})}})});
  EXPECT_EQ(steering().matchesRequired, 8);
  Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_BLOCKER);
  seconds(1.3);
  steering().calcGameProgress();
  EXPECT_EQ(steering().matchesProgress, 0.5);
  steering().changeHardSpots();
  EXPECT_EQ(steering().matchesProgress, 1) << "what is left counts more, as the player is well ahead";

  Context::gameModel().movesLeft(0);
  steering().calcFuuProgress();
  EXPECT_EQ(user().closeAttempts[0], 0) << "five moves are a quarter, the crate is half of the work";
  Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_BLOCKER);
  seconds(1.3);
  steering().calcFuuProgress();
  EXPECT_EQ(user().closeAttempts[0], 1);
}

}  // namespace
