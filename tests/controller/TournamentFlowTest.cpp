#include <cmath>

#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/StorageManager.h"
#include "events/GameEvent.h"
#include "events/MapEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "model/ProfileModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "model/vos/FriendVO.h"
#include "model/vos/PlayerActionVO.h"
#include "tests/support/Heard.h"
#include "tests/support/ServedWorld.h"
#include "view/app/ServerErrorAlert.h"
#include "view/duels/TournamentCooldownPanel.h"
#include "view/duels/TournamentEndLevelPanel.h"
#include "view/duels/TournamentStartPanel.h"
#include "view/level/Background.h"
#include "view/level/LevelEndPanel.h"

using namespace game;
using namespace platform;
using Kind = Trouble::Kind;

namespace {

class TournamentFlowTest : public ServedWorld {
 protected:
  void enterMap() {
    enter();
    Context::tutorialsModel().loadTutorials({});  // they would take the touches
    if (screen() == "gameScreen") {
      waitFor([] { return Context::gameModel().playing; }, 30);
      Context::gameModel().debugWin();
    }
    waitFor("mapScreen", 20);
    seconds(5);
  }
  template <class P>
  P& panel() {
    auto find = [] { return Context::popUpManager().getPanel<P>(); };
    waitFor([&] { return find() != nullptr; }, 30);
    seconds(0.5);
    return *find();
  }
  void pressIn(Container& panel, std::string_view name) {
    waitFor([&] { return panel.find(name) && panel.find(name)->visible(); }, 30);
    seconds(0.6);  // he has looked
    press(centre(*panel.find(name)));
  }
  void ask(const OpenPanelEvent::Type& type) {
    Context::popUpManager().closeAllPanels();
    seconds(1);
    Context::dispatcher()->send(type);
  }
  void playRound() {
    pressIn(panel<TournamentStartPanel>(), "playButton");
    waitFor([] { return Context::gameModel().playing; }, 40);
  }
  // Three moves with some points each.
  void makeMoves() {
    for (int i = 0; i < 3; ++i) {
      for (int gem = 0; gem < 8; ++gem)
        Context::dispatcher()->send(ScoreEvent::DESTROY_GEM, {.pos = Point{300, 500}, .color = 4});
      Context::gameModel().movesLeft(Context::gameModel().movesLeft() - 1);
      seconds(2 + i);
    }
  }
  static TournamentSystem& tourney() { return Context::tourneySystem(); }
  static std::string results() {
    const ProfileModel& profile = Context::profileModel();
    return std::to_string(profile.winsAmount()) + " won, " + std::to_string(profile.lossesAmount()) +
           " lost" + (profile.tournamentCooldown() > 0 ? ", waits" : "");
  }
};

}  // namespace

TEST_F(TournamentFlowTest, ThreeWonRoundsWinTheTournament) {
  enterMap();
  ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
  for (int round = 1; round <= 3; ++round) {
    if (round == 2) {  // killed between two rounds, its server has moved, and the guest signs in
      core::AssetsManager::GRAPH_PATH = "http://oak.example/people";
      enterMap();
      Context::userModel().loginUser();
      waitFor([] { return Context::isFBConnected(); });
      seconds(3);
      ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
    }
    playRound();
    EXPECT_EQ(tourney().currRound(), round);
    EXPECT_TRUE(tourney().bot().isReady()) << round;
    EXPECT_TRUE(tourney().bot().vo());
    EXPECT_TRUE(tourney().brackets()->getOpponent()->photoPath.starts_with(core::AssetsManager::GRAPH_PATH));
    EXPECT_EQ(results(), "0 won, 0 lost, waits");
    seconds(3);
    Context::gameModel().debugWin();
    seconds(0.1);
  }
  EXPECT_EQ(results(), "1 won, 0 lost") << "whatever happens now";
  pressIn(panel<TournamentEndLevelPanel>(), "okButton");
  EXPECT_FALSE(tourney().brackets());
  EXPECT_EQ(results(), "1 won, 0 lost");
  seconds(3);
  enterMap();
  EXPECT_EQ(results(), "1 won, 0 lost") << "the server knows it, too";
}

TEST_F(TournamentFlowTest, ARoundIsWonWithItsLastGoal) {
  enterMap();
  for (int round = 1; round <= 3; ++round) {
    ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
    playRound();
    EXPECT_EQ(tourney().currRound(), round);
    meetGoals();
    enterMap();  // killed in the finale
  }
  EXPECT_EQ(results(), "1 won, 0 lost");
  pressIn(panel<TournamentEndLevelPanel>(), "okButton");
}

TEST_F(TournamentFlowTest, ALostRoundHasToBeWaitedFor) {
  enterMap();
  ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
  playRound();
  Context::gameModel().endGame(GameModel::END_EXIT);
  seconds(0.1);
  EXPECT_EQ(results(), "0 won, 1 lost, waits") << "whatever happens now";
  pressIn(panel<TournamentEndLevelPanel>(), "okButton");
  int coins = Context::userModel().coins();
  ask(OpenPanelEvent::TOURNAMENT_COOLDOWN_PANEL);
  pressIn(panel<TournamentCooldownPanel>(), "buyButton");
  EXPECT_LT(Context::userModel().coins(), coins);
  pressIn(panel<TournamentStartPanel>(), "closeButton");
  EXPECT_EQ(results(), "0 won, 1 lost") << "the paid one can still be played";
}

TEST_F(TournamentFlowTest, ADuelDropsWhatTheMapStillHadToTell) {
  enterMap();
  auto houses = Heard<MapEvent>::on(MapEvent::BUILD_HOUSE_EVENT);
  Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                              {.screenName = GameApp::GAME_SCREEN, .initObj = Value::map({{"level", 2}})});
  waitFor([] { return Context::gameModel().playing; }, 40);
  Context::gameModel().debugWin();
  panel<LevelEndPanel>().close();
  Context::dispatcher()->send(OpenPanelEvent::TOURNAMENT_START_PANEL);  // in the same moment
  playRound();
  Context::gameModel().endGame(GameModel::END_EXIT);
  pressIn(panel<TournamentEndLevelPanel>(), "okButton");
  seconds(5);
  EXPECT_EQ(houses->times, 0);
}

TEST_F(TournamentFlowTest, ARoundIsUsedUpWhenItBegins) {
  Value lesson = Value::map(
      {{"id", "tourney_1"}, {"type", "simpleClick"}, {"trigger", Value::list({"gameStarted", "t1"})}});
  enterMap();
  for (int round = 1; round <= 2; ++round) {
    Context::tutorialsModel().loadTutorials(Value::list({lesson}));
    ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
    pressIn(panel<TournamentStartPanel>(), "playButton");
    if (round == 1) waitFor([] { return Context::tutorialsModel().isTutorialDisplayed("tourney_1"); }, 40);
    enterMap();  // killed in the lesson, or on the way there
    EXPECT_EQ(results(), "0 won, 0 lost");
    EXPECT_TRUE(tourney().isNew());
    ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
    playRound();
    EXPECT_EQ(tourney().currRound(), round);
    if (round == 1) Context::gameModel().debugWin();
    seconds(0.1);
    enterMap();
  }
  EXPECT_EQ(results(), "0 won, 0 lost, waits") << "killed with the board before him";
  EXPECT_FALSE(tourney().isNew()) << "a lesson would lead to what he can't have";
}

TEST_F(TournamentFlowTest, NothingIsLostWithTheServer) {
  serverMayFail();
  enterMap();
  for (Kind kind : {Kind::off, Kind::fails, Kind::nonsense, Kind::silent}) {
    trouble.kind = kind;
    ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
    pressIn(panel<TournamentStartPanel>(), "closeButton");
    EXPECT_EQ(results(), "0 won, 0 lost") << int(kind);
    trouble.kind = Kind::none;
    ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
    waitFor([] { return tourney().brackets()->users() == TournamentBrackets::Users::here; }, 20);
    trouble.kind = kind;
    playRound();
    EXPECT_FALSE(tourney().bot().isReady()) << "any level, without an opponent";
    Context::gameModel().debugWin();
    waitFor([] { return !tourney().playingNowTGame; }, 30);
    trouble.kind = Kind::none;
    Context::storageManager().userData().erase("tournament");  // the next kind meets a first round
    Context::storageManager().flushData();
    enterMap();
    EXPECT_EQ(results(), "0 won, 0 lost") << int(kind);
  }
}

TEST_F(TournamentFlowTest, NothingIsLostWithThePictures) {
  mayLog("assets: ");
  enterMap();
  ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
  Value backgrounds = std::exchange(Background::BACKGROUNDS, Value::list({Value::list({9999, 99})}));
  pressIn(panel<TournamentStartPanel>(), "playButton");
  pressIn(panel<ServerErrorAlert>(), "okButton");
  EXPECT_EQ(screen(), "mapScreen");
  EXPECT_EQ(results(), "0 won, 0 lost");
  Background::BACKGROUNDS = backgrounds;
  ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
  playRound();
  EXPECT_EQ(tourney().currRound(), 1);
}

TEST_F(TournamentFlowTest, OthersMeetWhatWasPlayedHere) {
  struct Seen {
    double time;
    int moves, scores;
  };
  auto note = [&](std::vector<Seen>& list) {
    return [&list](const GameEvent& event) {
      list.push_back({machine().clock.now(), event.action->moves, event.action->scores});
    };
  };
  enterMap();
  ask(OpenPanelEvent::TOURNAMENT_START_PANEL);
  playRound();
  std::vector<Seen> played, replayed;
  Context::dispatcher()->on(GameEvent::RECORD_PLAYER_ACTION, {root(), note(played)});
  makeMoves();
  Context::gameModel().debugWin();
  waitFor("mapScreen", 30);

  Context::profileModel().reportAboutTournamentEnd(true);  // no beginner any more
  Context::popUpManager().closeAllPanels();
  Context::dispatcher()->on(GameEvent::BOT_MAKE_ACTION, {root(), note(replayed)});
  Value game = Value::map({{"activateTournament", true}, {"tRecord", 1001}});
  Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                              {.screenName = "gameScreen", .initObj = game});
  waitFor([] { return Context::gameModel().playing; }, 40);
  seconds(10);
  ASSERT_GT(played.size(), 6);
  ASSERT_EQ(replayed.size(), played.size());
  for (size_t i = 0; i < played.size(); ++i) {
    EXPECT_NEAR(replayed[i].time - replayed[0].time, played[i].time - played[0].time, 0.05) << i;
    EXPECT_EQ(replayed[i].moves, played[i].moves);
    EXPECT_EQ(replayed[i].scores, played[i].scores);
  }
  EXPECT_GT(replayed.back().scores, 0);
}
