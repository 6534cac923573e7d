#include <map>

#include "controller/SetupMap.h"
#include "core/managers/PopUpManager.h"
#include "events/GameEvent.h"
#include "events/HelperEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/ScoreEvent.h"
#include "events/UserEvent.h"
#include "model/GameModel.h"
#include "model/ProfileModel.h"
#include "model/TournamentRanks.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "model/vos/PlayerActionVO.h"
#include "platform/base/Json.h"
#include "tests/support/LevelPlayer.h"
#include "tests/support/PlayerWorld.h"
#include "view/shop/AddCurrencyPanel.h"

using namespace game;
using namespace platform;

namespace {

constexpr int level = 5001;

class TournamentTest : public PlayerWorld {
 protected:
  TournamentTest() {
    Context::profileModel().loadProfile({});
    Context::userModel().loadUserData(Value::map({{"userId", "finch"}, {"coins", 1000}}));
    SetupMap::RECORDING_GAME = SetupMap::SEND_T_GAMEPLAY = true;
  }
  // Against an opponent who needs ten seconds for 100 points.
  void begin(const Value& actions = Value::list({did(0, 0), did(10000, 100)})) {
    tourney.beginTournamentGame();
    Value record = Value::map({{"recordId", 7}, {"levelId", level}, {"data", actions}});
    ASSERT_TRUE(tourney.bot().initializeWithData(record, nullptr));
    play(level);
    tourney.beginSession();
  }
  static Value did(int time, int scores) { return Value::map({{"time", time}, {"scores", scores}}); }
  static void score(int points) { Context::dispatcher()->send(ScoreEvent::TSCORE_UPDATE, {.score = points}); }
  void comeBack(int milliseconds) {
    machine().clock.pass(milliseconds / 1000.0);
    Context::dispatcher()->send(UserEvent::APP_REACTIVATE_TIME, {.time = milliseconds});
  }
  // The real clock alone: the board has nothing to do.
  void wait(int time) {
    for (int i = 0; i < time; ++i) machine().clock.advance(1);
    seconds(0.5);
  }
  void runOutOfMoves() {
    model.movesLeft(0);
    model.performGameEnding();
    seconds(0.5);
  }
  void meetGoals() {
    for (const auto& task : model.tasks()) task->achieved = task->amount;
    model.movesLeft(0);
    board().startEngine();  // it finds that out when it stands
  }
  Value stored() {
    Value game;
    for (const auto& question : server.takeQuestions())
      if (question.name == "/storeGame") game = question.arguments;
    return game;
  }

  TournamentSystem& tourney = Context::tourneySystem();
  GameModel& model = Context::gameModel();
};

}  // namespace

TEST_F(TournamentTest, TheRefereeDecides) {
  struct Case {
    const char* steps;
    const char* ending;
    const char* recordIsValid;
  };
  // The player: + scores as much as the opponent will, o runs out of moves, g gives up then, b buys and d
  // declines the second chance, m meets the goals, w is through the finale then, a is away for more than
  // three minutes. The clock: f the opponent is through, t the countdown is.
  for (const Case& c : {Case{"w", "endSuccess", "1"},
                        {"ogf", "endFail", "1"},
                        {"+ogf", "endSuccess", "1"},
                        {"f+t", "endSuccess", "0"},
                        {"f+o", "endSuccess", "1"},
                        {"fod", "endMovesOut", "1"},
                        {"ftd", "endMovesOut", "0"},
                        {"ftbw", "endSuccess", "1"},
                        {"ftbtd", "endMovesOut", "0"},
                        {"fobtd", "endMovesOut", "0"},
                        {"fmt", "endSuccess", "1"},
                        {"oftbw", "endSuccess", "1"},
                        {"a", "endExit", "0"}}) {
    auto end = Heard<GameEvent>::on(GameEvent::END_GAME);
    begin();
    for (const char* step = c.steps; *step; ++step) {
      ASSERT_TRUE(model.started()) << c.steps << " at " << step;
      if (*step == '+') score(100);
      if (*step == 'o') runOutOfMoves();
      if (*step == 'g') tourney.userEndWithOutOfMoves();
      if (*step == 'b' || *step == 'd') seconds(1);  // he reads it
      if (*step == 'b') press("buyButton");
      if (*step == 'd') press("cancelButton");
      if (*step == 'm') meetGoals();
      if (*step == 'w') model.endGame(GameModel::END_SUCCESS);
      if (*step == 'a') comeBack(180001);
      if (*step == 'f') wait(10);
      if (*step == 't') wait(120);
      EXPECT_LE(Context::popUpManager().panelsNo(), 1) << c.steps << " at " << step;
    }
    seconds(8);
    EXPECT_EQ(end->last.endType, c.ending) << c.steps;
    EXPECT_EQ(stored()["is_valid"], c.recordIsValid) << c.steps;
    Context::popUpManager().closeAllPanels();
    seconds(1);
  }
}

TEST_F(TournamentTest, ASecondChanceThatWasBoughtLasts) {
  begin();
  wait(10), wait(110);  // the countdown's last ten seconds
  runOutOfMoves();
  seconds(12);
  EXPECT_EQ(Context::popUpManager().panelsNo(), 1) << "one offer, also when the time ends meanwhile";
  press("buyButton");
  seconds(25);
  EXPECT_TRUE(model.started());
}

TEST_F(TournamentTest, ASecondChanceWaitsWhileThePlayerBuysCoinsForIt) {
  Context::userModel().alterCoins(-1000);
  begin();
  wait(10);
  Context::dispatcher()->send(OpenAlertEvent::EXIT_GAME_ALERT);  // whose question it replaces
  runOutOfMoves();
  seconds(1);
  press("buyButton");
  seconds(60);
  dynamic_cast<core::Button&>(node("okButton")).action();  // of the alert about coins
  seconds(60);
  EXPECT_TRUE(model.started());
  Context::popUpManager().getPanel<AddCurrencyPanel>()->close();
  seconds(30);
  EXPECT_FALSE(model.started()) << "nobody else is waited for";
}

TEST_F(TournamentTest, NobodyIsLateBeforeTheOpponentBegins) {
  tourney.beginTournamentGame();
  play(level);
  comeBack(180001);
  seconds(1);
  EXPECT_TRUE(model.started());
  tourney.beginSession();
  comeBack(180001);
  seconds(1);
  EXPECT_FALSE(model.started());
}

TEST_F(TournamentTest, WhatWasDoneInTimeCounts) {
  auto offers = Heard<OpenPanelEvent>::on(OpenPanelEvent::TOURNAMENT_SECOND_CHANCE);
  for (auto [helper, isWon] : {std::pair("", true), {"", false}, {"dragon", false}}) {
    begin();
    wait(10);  // the opponent is through
    Context::dispatcher()->send(HelperEvent::ACTIVATE_HELPER, {.helper = helper});
    seconds(0.6);
    for (int second = 0; second < 118; ++second) machine().clock.advance(1);
    auto [from, to] = LevelPlayer::swaps(board()).front();
    *helper ? press(middle(from)) : swap(from, to);
    machine().clock.advance(1.4);
    seconds(0.1);
    EXPECT_EQ(offers->times, 0) << "it is still on its way " << helper;
    if (isWon) meetGoals();
    seconds(1);
    settle();
    seconds(0.5);
    EXPECT_EQ(std::exchange(offers->times, 0), !isWon);
    model.endGame(GameModel::END_EXIT);
    seconds(8);
  }
}

TEST_F(TournamentTest, APlayersGameIsReplayedAtTheSameTimes) {
  begin();
  model.movesLeft(20);
  seconds(3);
  score(100);
  model.movesLeft(20);
  comeBack(90000);
  seconds(2);
  model.movesLeft(19);
  model.endGame(GameModel::END_SUCCESS);
  seconds(8);
  Value game = stored();
  EXPECT_EQ(game["record_id"], "7");
  Value record = *parseJson(game["data"].text());
  EXPECT_NEAR(record["gameTime"].number(), 5000, 40) << "without what the player was away";

  std::map<int, std::string> seen;  // by the second: what it ended with
  double start = 0;
  Context::dispatcher()->on(GameEvent::BOT_MAKE_ACTION, {root(), [&](const GameEvent& event) {
                                                           seen[int(machine().clock.now() - start + 0.1)] =
                                                               std::to_string(event.action->moves) + "/" +
                                                               std::to_string(event.action->scores);
                                                         }});
  tourney.beginTournamentGame();
  ASSERT_TRUE(tourney.bot().initializeWithData(record, nullptr));
  start = machine().clock.now();
  tourney.bot().beginPlaying();
  seconds(2);
  EXPECT_EQ(tourney.bot().scores(), 0);
  seconds(4);
  EXPECT_EQ(seen, (std::map<int, std::string>{{0, "20/0"}, {3, "20/100"}, {5, "19/100"}}));
}

TEST_F(TournamentTest, TheDayGoesOnWhileThePhoneSleeps) {
  auto ticks = Heard<UserEvent>::on(UserEvent::TDAILY_TIME_TICK);
  TournamentSystem::lbResetSeconds = 1000;
  tourney.initTDailyRefreshTimer();
  wait(10);
  comeBack(500'000);
  wait(1);
  EXPECT_EQ(ticks->last.time, 488);
  comeBack(3'600'000);
  wait(1);
  EXPECT_NEAR(double(ticks->last.time), 86400 - 3600 + 488, 2) << "over the day's end";
}

TEST_F(TournamentTest, RecordsThatCantBePlayedAreNone) {
  tourney.beginTournamentGame();
  for (Value record : {Value(), Value("game"), Value::map({{"levelId", level}}),
                       Value::map({{"levelId", 7}, {"data", Value::list()}}),
                       Value::map({{"levelId", 5999}, {"data", Value::list()}})})
    EXPECT_FALSE(tourney.bot().initializeWithData(record, nullptr)) << writeJson(record);
  Value actions = Value::list({7, did(-5, 3), did(-1000, 4), did(100, 4)});
  EXPECT_TRUE(tourney.bot().initializeWithData(Value::map({{"levelId", level}, {"data", actions}}), nullptr));
  tourney.bot().beginPlaying();
  seconds(0.2);
  EXPECT_EQ(tourney.bot().scores(), 4);
}

TEST_F(TournamentTest, RanksTellWhoStandsBesideThePlayer) {
  auto users = [](int first, int last) {
    Value list = Value::list();
    for (int place = first; place <= last; ++place)
      list.push(Value::map({{"userId", "u" + std::to_string(place)}, {"wins", 200 - place}}));
    return list;
  };
  Value me = Value::map({{"userId", Context::userModel().userId()}, {"wins", 80}});
  Value usersAndMe = users(1, 20);
  usersAndMe.push(me);
  struct Case {
    const char* what;
    Value top, minus, plus, own;
    int rank;
    const char* rows;
  };
  for (const Case& c :
       {Case{"in the top", usersAndMe, Value::list(), Value::list(), me, 10, "19:81 20:81 21:80* "},
        {"further down", users(1, 50), users(118, 119), users(121, 122), me, 120,
         "119:81 120:81 121:80* 122:80 123:80 "},
        {"just out of it", users(1, 50), Value::list(), users(52, 53), me, 50, "49:81 50:81 51:80* "},
        {"nowhere", users(1, 20), Value::list(), Value::list(), false, 0, ""}}) {
    auto ranks = TournamentRanks::read({}, Value::map({{"leaderboard", c.top},
                                                       {"user_minus", c.minus},
                                                       {"user_plus", c.plus},
                                                       {"user_data", c.own},
                                                       {"user_rank", c.rank}}));
    ASSERT_TRUE(ranks);
    std::string rows;
    for (const auto& row : ranks->beside())
      rows +=
          std::to_string(row.place) + ":" + std::to_string(row.user.wins) + (row.isCurrentUser ? "* " : " ");
    EXPECT_EQ(rows, c.rows) << c.what;
    EXPECT_EQ(ranks->best().size(), c.top.size());
    EXPECT_EQ(ranks->best()[0].user.coins, 500);
    EXPECT_EQ(ranks->best()[0].user.wins, 199) << "the best keep their own";
  }
  EXPECT_FALSE(TournamentRanks::read({}, Value::map({{"leaderboard", "none"}})));
}
