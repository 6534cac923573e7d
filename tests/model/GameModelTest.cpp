#include "model/GameModel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/SoundsManager.h"
#include "core/managers/StorageManager.h"
#include "events/GameEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/UserEvent.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/ProfileModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/audio/Sound.h"
#include "tests/support/GameWorld.h"
#include "util/PendingEvents.h"

using namespace game;
using namespace platform;

namespace {

Value goal(std::string_view type, int amount, int target = 0) {
  return Value::map({{"taskType", type}, {"amount", amount}, {"target", target}});
}

// The play model alone: no board hears it, what happens there is told by events.
class GameModelTest : public GameWorld {
 protected:
  void begin(Value settings, const char* mode = "tasks", const char* board = "o o") {
    settings.set("score", 1000);
    Context::levelsModel().loadLevels(
        Value::list({Value::list({1, mode, Value::list({20, 60}), settings, board})}));
    model.startGame(1);
    model.playing = true;
  }
  void beginWith(std::initializer_list<Value> goals) {
    begin(Value::map({{"colors", 4}, {"moves", 10}, {"tasks", Value::list(goals)}}));
  }
  void happens(const ScoreEvent::Type& type, const ScoreEvent& event = {}) {
    Context::dispatcher()->send(type, event);
  }
  void destroy(int color, int countMult = 0) {
    happens(ScoreEvent::DESTROY_GEM, {.color = color, .countMult = countMult});
  }
  std::vector<int> achieved() {
    std::vector<int> counts;
    for (const auto& task : model.tasks()) counts.push_back(task->achieved);
    return counts;
  }

  GameModel& model = Context::gameModel();
};

TEST_F(GameModelTest, GoalsTakeWhatTheyAskFor) {
  struct Case {
    std::string_view goal;
    const ScoreEvent::Type& type;
    ScoreEvent event;
    int units = 1;
  };
  const Case cases[] = {
      {"collectItems", ScoreEvent::DESTROY_GEM, {.color = 2}},
      {"collectItems", ScoreEvent::DESTROY_GEM, {.color = 3}, 0},
      {"collectItems", ScoreEvent::DESTROY_GEM, {.color = 2, .countMult = 3}, 3},
      {"collectItems", ScoreEvent::DESTROY_GEM, {.color = 2, .countMult = -1}, 0},
      {"collectAllItems", ScoreEvent::DESTROY_GEM, {.color = 3}},
      {"collectAllItems", ScoreEvent::DESTROY_GEM, {.color = 102}, 0},
      {"collectBlueberries", ScoreEvent::DESTROY_GEM, {.color = 101, .countMult = 5}},
      {"collectCoins", ScoreEvent::DESTROY_GEM, {.color = 103}},
      {"collectCoins", ScoreEvent::DESTROY_GEM, {.color = 102}, 0},
      {"collectCrates", ScoreEvent::SCORE_REMOVE_BLOCKER},
      {"collectCrates", ScoreEvent::SCORE_BREAK_STONE, {}, 0},
      {"collectCBaskets", ScoreEvent::SCORE_REMOVE_CBASKET},
      {"collectMoles", ScoreEvent::SCORE_REMOVE_MOLE},
      {"collectTortoise", ScoreEvent::SCORE_REMOVE_TORTOISE},
      {"collectCages", ScoreEvent::SCORE_REMOVE_CAGE},
      {"collectToadstools", ScoreEvent::SCORE_REMOVE_TOADSTOOL},
      {"collectLadybugs", ScoreEvent::SCORE_REMOVE_LADYBUG},
      {"collectSpiderwebs", ScoreEvent::SCORE_REMOVE_VIRUS},
      {"collectWaterSpots", ScoreEvent::SCORE_REMOVE_JELLY, {.gemType = "waterSpot"}},
      {"collectWaterSpots", ScoreEvent::SCORE_REMOVE_JELLY, {.gemType = "jelly"}, 0},
  };
  for (const Case& c : cases) {
    beginWith({goal(c.goal, 9, 2)});
    happens(c.type, c.event);
    EXPECT_EQ(model.hasLockedTasks(), c.units > 0) << c.goal << " " << c.type.name;
    seconds(1.3);
    EXPECT_EQ(achieved(), std::vector{c.units}) << c.goal << " " << c.type.name;
    EXPECT_FALSE(model.hasLockedTasks());
    model.endGame(GameModel::END_EXIT);
    seconds(0.1);
  }
}

TEST_F(GameModelTest, OneGoalTakesEachItem) {
  beginWith({goal("collectItems", 2, 2), goal("collectAllItems", 3), goal("collectCrates", 1)});
  EXPECT_EQ(model.colorsOfTasks, (std::vector{2, 1, 2, 3, 4}));
  destroy(2);
  seconds(2);
  EXPECT_EQ(achieved(), (std::vector{0, 1, 0})) << "the last one that takes it";
  destroy(1), destroy(1), destroy(1);
  seconds(2);
  EXPECT_EQ(achieved(), (std::vector{0, 3, 0})) << "never more than asked for";
  destroy(2);

  // A full goal for obstacles draws items to the end of the move, others don't.
  happens(ScoreEvent::SCORE_REMOVE_BLOCKER);
  seconds(2);
  EXPECT_EQ(achieved(), (std::vector{1, 3, 1}));
  destroy(1);
  EXPECT_FALSE(model.hasLockedTasks());
  happens(ScoreEvent::SCORE_REMOVE_BLOCKER);
  EXPECT_TRUE(model.hasLockedTasks());
  seconds(2);
  model.updateTasksFlyingStatus();
  happens(ScoreEvent::SCORE_REMOVE_BLOCKER);
  EXPECT_FALSE(model.hasLockedTasks());

  EXPECT_TRUE(model.taskStillActual(2));
  EXPECT_FALSE(model.taskStillActual(1));
  EXPECT_FALSE(model.otherTaskStillActual("collectCrates"));
  EXPECT_FALSE(model.isWon());
  destroy(2);
  seconds(2);
  EXPECT_TRUE(model.isWon());
}

TEST_F(GameModelTest, CascadesMultiplyPoints) {
  GameModel::SCORING =
      Value::map({{"multipliers", Value::list({1, 1, 2, 3.5})}, {"match3", 15}, {"killBoss", 100}});
  begin(Value::map({}), "boss", "A:1 A,A A");
  int expected = 0;
  for (auto [cycle, points] : {std::pair{1, 15}, {2, 30}, {3, 52}, {9, 52}}) {
    model.cyclesCnt = cycle;
    happens(ScoreEvent::SCORE_MATCH_3);
    EXPECT_EQ(model.score(), expected += points) << cycle;
  }
  happens(ScoreEvent::SCORE_STUN_PIG);
  Context::tourneySystem().playingNowTGame = true;
  Context::soundsManager().loadSound("gem3", std::make_shared<Sound>());
  model.cyclesCnt = 1;
  happens(ScoreEvent::SCORE_MATCH_3, {.color = 3});
  seconds(0.3);
  EXPECT_EQ(model.score(), expected) << "no points for it";
  EXPECT_TRUE(Context::soundsManager().isPlaying("gem3")) << "it is heard all the same";
  happens(ScoreEvent::TSCORE_UPDATE, {.score = 7});
  Context::tourneySystem().playingNowTGame = false;
  EXPECT_FALSE(model.isWon());
  happens(ScoreEvent::SCORE_KILL_BOSS);
  EXPECT_EQ(model.score(), expected + 107);
  EXPECT_TRUE(model.isWon());
  EXPECT_TRUE(model.checkTaskDone());
  Context::levelsModel().getLevel(1)->score *= 2;
  EXPECT_FALSE(model.checkTaskDone()) << "too few points for a star";
}

TEST_F(GameModelTest, HelpsWhoHasLostOften) {
  struct Case {
    std::optional<int> bestScore;
    int fails;
    const char *failures, *moves;
    int added;
  };
  const Case cases[] = {
      {0, 1, "2,5", "3,6", 0},           {0, 4, "2,5", "3,6", 3},  {0, 7, "2,5", "3,6", 6},
      {0, 9, "2,5,9", "3,6", 6},         {{}, 9, "2,5", "3,6", 0}, {500, 9, "2,5", "3,6", 0},
      {0, 9, "2,x", "2147483647", 9999}, {0, 9, "", "3", 0},       {0, 9, ",", "3", 0}};
  for (const Case& c : cases) {
    UserVO& user = *Context::userModel().user();
    user.highScores.clear();
    if (c.bestScore) user.highScores[0] = *c.bestScore;
    user.levelFails[0] = c.fails;
    begin(Value::map({{"moves", 20}, {"failedAttempts", c.failures}, {"addMoves", c.moves}}));
    EXPECT_EQ(model.movesLeft(), 20 + c.added) << c.failures << " " << c.fails;
    model.endGame(GameModel::END_EXIT);
    seconds(0.1);
  }
}

TEST_F(GameModelTest, MovesNeverFallBelowZero) {
  beginWith({});
  std::vector<bool> increases;
  Context::dispatcher()->on(GameEvent::MOVES_LEFT_CHANGE, {*engine, [&](const GameEvent& event) {
                                                             increases.push_back(event.movesLeftIncrease);
                                                           }});
  for (int moves : {1, -2, 5}) model.movesLeft(moves);
  EXPECT_EQ(increases, (std::vector{false, false, true}));
  model.startGame(1);
  EXPECT_EQ(model.movesLeft(), 5) << "it runs already";
}

// What the map gets, by the events' names.
class LevelEndTest : public GameModelTest {
 protected:
  LevelEndTest() {
    Context::dispatcher()->on(core::ScreenEvent::CHANGE_SCREEN,
                              {*engine, [this](const core::ScreenEvent& event) {
                                 screen = event.screenName;
                                 pending = event.initObj["pendingEvents"].object<PendingEvents>();
                               }});
    Context::dispatcher()->on(GameEvent::END_GAME,
                              {*engine, [this](const GameEvent& event) { end = event; }});
    Context::dispatcher()->on(OpenPanelEvent::LEVEL_END_PANEL, {*engine, [this](const OpenPanelEvent& event) {
                                                                  result = argsOf<LevelResult>(event.initObj);
                                                                }});
  }
  std::string events() {
    std::string names;
    auto tell = [&](const Later& event) {
      names += std::string(event.type()) + " ";
      event.sendTo(*Context::dispatcher());
    };
    std::ranges::for_each(pending->result, tell);
    std::ranges::for_each(pending->events, tell);
    for (int house : pending->houses) names += std::to_string(house) + " ";
    if (pending->lesson) tell(*pending->lesson);
    return names;
  }
  std::string screen;
  std::shared_ptr<PendingEvents> pending;
  GameEvent end;
  LevelResult result;
};

TEST_F(LevelEndTest, WonThenLost) {
  Context::livesModel().loadLives({});
  int lives = Context::livesModel().fullLives();
  beginWith({goal("collectItems", 1, 2)});
  EXPECT_EQ(Context::livesModel().fullLives(), lives - 1);
  happens(ScoreEvent::TSCORE_UPDATE, {.score = 650});
  destroy(2);
  seconds(1.1);
  model.movesLeft(0);
  model.performGameEnding();
  seconds(0.1);
  EXPECT_EQ(screen, "mapScreen");
  EXPECT_EQ(events(), "levelEndPanel 1 triggerTutorial ");
  EXPECT_EQ(result.stars, 2);
  EXPECT_EQ(result.prize, 5);
  EXPECT_TRUE(result.isHighScore);
  EXPECT_EQ(result.bestScore, model.score());
  EXPECT_EQ(result.goals, std::vector{1});
  EXPECT_EQ(Context::livesModel().fullLives(), lives);

  beginWith({goal("collectItems", 1, 2)});
  happens(ScoreEvent::TSCORE_UPDATE, {.score = 5000});
  model.endGame(GameModel::END_MOVESOUT);
  model.endGame(GameModel::END_SUCCESS);
  seconds(0.1);
  EXPECT_EQ(end.endType, "endMovesOut") << "the first word holds";
  EXPECT_EQ(end.score, 5000);
  EXPECT_EQ(events(), "levelEndPanel ");
  EXPECT_EQ(result.score, 0);
  EXPECT_EQ(result.oldStars, 2);
  EXPECT_FALSE(result.isHighScore);
  EXPECT_EQ(Context::userModel().getLevelStars(1), 2);
  EXPECT_EQ(Context::livesModel().fullLives(), lives - 1);
}

TEST_F(LevelEndTest, AWinThatTheNextStartBooksIsInTheStatistics) {
  mayLog("Stats Error");
  CallsMap::STATS_ENDPOINT = "http://server/stats";
  CallsMap::FUNNEL_ENDPOINT = "http://server/step";
  LevelResult kept{.levelNo = 1, .score = 900, .stars = 2, .ending = std::string(GameModel::END_SUCCESS)};
  Context::storageManager().userData().set("wonLevel", with(kept));
  Context::dispatcher()->send(UserEvent::USER_LOADED);
  seconds(0.1);
  std::string told;
  for (const auto& question : server.takeQuestions())
    told += question.name + question.arguments["data"].text();
  EXPECT_NE(told.find("two_stars"), std::string::npos) << told;
  EXPECT_NE(told.find("/step/level1Won/"), std::string::npos) << told;
  EXPECT_EQ(told.find("num_bubbles"), std::string::npos) << "nobody knows them now";
}

TEST_F(LevelEndTest, TournamentsGoOnFromRoundToRound) {
  TournamentSystem& tourney = Context::tourneySystem();
  Context::profileModel().loadProfile({});
  struct Case {
    std::string_view ending;
    int round;
    const char* events;
  };
  for (const Case& c : {Case{GameModel::END_FAIL, 1, "tournamentEndLevelPanel "},
                        {GameModel::END_SUCCESS, 2, "tournamentStartPanel "},
                        {GameModel::END_SUCCESS, 3, "tournamentEndLevelPanel "}}) {
    tourney.playingNowTGame = true;
    while (tourney.openBrackets()->currRound() < c.round) tourney.openBrackets()->prepareToNextRound();
    beginWith({goal("collectItems", 1, 2)});
    model.endGame(c.ending);
    seconds(0.1);
    EXPECT_EQ(events(), c.events);
  }
  EXPECT_EQ(Context::userModel().getLevelStars(1), 0) << "nothing is saved";
}

TEST_F(LevelEndTest, OutOfMovesAsksFirst) {
  beginWith({goal("collectItems", 4, 2)});
  int alerts = 0;
  Context::dispatcher()->on(OpenAlertEvent::OUT_OF_MOVES_ALERT, {*engine, [&] { ++alerts; }});
  model.performGameEnding();
  EXPECT_EQ(alerts, 0) << "there are moves left";
  model.movesLeft(0);
  model.performGameEnding();
  seconds(1);
  EXPECT_EQ(alerts, 1);
  EXPECT_TRUE(model.started());
  EXPECT_FALSE(model.checkFuuu());
  destroy(2), destroy(2);
  seconds(1.1);
  EXPECT_TRUE(model.checkFuuu());
  model.debugWin();
  seconds(0.1);
  EXPECT_EQ(end.stars, 3);
  EXPECT_FALSE(SetupMap::AUTO_WIN_EVERY_LEVEL);
}

}  // namespace
