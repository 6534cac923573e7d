#include "ads/AdManager.h"
#include "events/OpenAlertEvent.h"
#include "events/ScoreEvent.h"
#include "model/LevelsModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/display/TextField.h"
#include "tests/support/LevelOnScreen.h"
#include "view/game/systems/BoardUtils.h"
#include "view/level/ExitGameAlert.h"
#include "view/level/OutOfMovesAlert.h"

using namespace game;
using namespace platform;

namespace {

class DuelTest : public LevelOnScreen {
 protected:
  DuelTest() { mayLog("the server answered 404"); }
  static Value did(int time, int moves, int scores, const char* type = "", int color = 0, int left = 0) {
    return Value::map({{"time", time},
                       {"moves", moves},
                       {"scores", scores},
                       {"type", type},
                       {"color", color},
                       {"taskCounter", left}});
  }
  void duel() { openScreen(Value::map({{"activateTournament", true}})); }
  // All that stands in the view of this name, from left to right as it was made.
  std::string text(std::string_view name) { return textIn(node(name)); }
  static std::string textIn(const Node& view) {
    if (auto field = dynamic_cast<const TextField*>(&view))
      return field->visible() ? field->text() + " " : "";
    std::string all;
    if (auto container = dynamic_cast<const Container*>(&view))
      for (const auto& child : container->children())
        if (child->visible()) all += textIn(*child);
    return all;
  }
  TournamentSystem& tournament = Context::tourneySystem();
};

}  // namespace

TEST_F(DuelTest, TheOpponentsSideGoesAsHePlayed) {
  server.set("/getGame",
             {{Value::map({{"levelId", 5001},
                           {"recordId", 77},
                           {"data", Value::list({did(500, 21, 0), did(1000, 21, 10, "collectItems", 4, 21),
                                                 did(8000, 20, 120, "collectItems", 4, 0)})}})}});
  server.takeQuestions();
  duel();
  EXPECT_EQ(Context::userModel().currentLevel, 5001);
  Value asked;
  for (const auto& question : server.takeQuestions())
    if (question.name == "/getGame") asked = question.arguments;
  EXPECT_EQ(asked["record_id"].text() + " " + asked["max_level"].text() + " " + asked["round_num"].text(),
            "731 30 0")
      << "whom beginners meet";

  EXPECT_EQ(text("movesLeftBarBotT"), "21 ") << "his first action comes at once";
  EXPECT_EQ(text("tasksBarBotT"), "24 24 ");
  seconds(1.1);
  EXPECT_EQ(text("tasksBarBotT"), "21 24 ");
  EXPECT_EQ(text("scoreBarBotT"), "Score 10 ");
  seconds(8);
  EXPECT_EQ(text("movesLeftBarBotT"), "20 ");
  EXPECT_EQ(text("tasksBarBotT"), "24 ") << "the first goal is met";
  EXPECT_EQ(text("tasksBarPlayerT"), "24 24 ");
  EXPECT_EQ(text("movesLeftBarPlayerT"), "22 ");

  Context::dispatcher()->send(ScoreEvent::DESTROY_GEM, {.pos = Point{300, 500}, .color = 4});
  seconds(2);
  EXPECT_EQ(text("tasksBarPlayerT"), "23 24 ");
  EXPECT_EQ(text("scoreBarPlayerT"), "Score 10 ");

  Context::gameModel().debugWin();
  seconds(2);
  EXPECT_TRUE(node("scoreBarBotT").filter);
  EXPECT_FALSE(node("scoreBarPlayerT").filter);
  waitFor(GameApp::MAP_SCREEN, 20);
}

TEST_F(DuelTest, WithoutARecordedGameItIsAnyLevel) {
  mayLog("the server's recorded game can't be played");
  for (Value reply :
       {Value::map({{"status", false}}), Value::map({{"levelId", 5999}, {"data", Value::list()}}),
        Value::map({{"levelId", 5001}}), Value("no record")}) {
    server.set("/getGame", {{reply}});
    duel();
    EXPECT_FALSE(tournament.bot().isReady());
    EXPECT_TRUE(Context::levelsModel().tlevels().contains(Context::userModel().currentLevel));
    Context::gameModel().endGame(GameModel::END_EXIT);
    waitFor(GameApp::MAP_SCREEN, 30);
    EXPECT_FALSE(tournament.playingNowTGame);
  }
}

TEST_F(DuelTest, WhoGetsMoreMovesHasTimeForThem) {
  switches = Value::map({{"platform", "Android"}, {"ads", "ready"}});
  start();
  seconds(2);
  const TournamentSystem& referee = Context::tourneySystem();
  Context::tutorialsModel().loadTutorials({});
  Context::adManager().loadConfig(Value::list(
      {Value::map({{"name", "outOfMoves"}, {"position", "rewarded"}, {"adshow", true}, {"cap", 9}})}));
  Value settings = Context::config()["TOURNAMENT_PARAMS"];
  settings.set("timerForEnd", 4);  // an advert takes five seconds
  server.set("/getGame", {{Value::map({{"levelId", 5001},
                                       {"recordId", 77},
                                       {"data", Value::list({did(500, 21, 10), did(4000, 20, 120)})}})}});
  for (const char* way : {"okButton", "advButton", "closed"}) {
    bool isClosed = way == std::string_view("closed");  // the advert, before its end
    if (isClosed) machine().extensions->adverts->setting = "closed";
    duel();
    GameModel& model = Context::gameModel();
    model.movesLeft(0);
    model.performGameEnding();
    auto& offer = panel<OutOfMovesAlert>();
    waitFor([&] { return referee.isPlayerTimerOn(); }, 10);
    pressIn(offer, isClosed ? "advButton" : way);
    if (isClosed)
      seconds(5.5);
    else
      waitFor([&] { return model.movesLeft() == 5; }, 10);
    EXPECT_FALSE(referee.isTimerForPlayerEnd()) << way;
    seconds(5);
    EXPECT_EQ(referee.isTimerForPlayerEnd(), isClosed) << way;
    EXPECT_EQ(Context::popUpManager().panelsNo(), int(isClosed)) << way << ": a second chance";
    model.endGame(GameModel::END_EXIT);
    waitFor(GameApp::MAP_SCREEN, 30);
  }
}

TEST_F(DuelTest, NobodyIsAskedWhetherHeLeavesWhatIsOver) {
  duel();
  Context::dispatcher()->send(OpenAlertEvent::EXIT_GAME_ALERT);
  panel<ExitGameAlert>();
  Context::gameModel().endGame(GameModel::END_MOVESOUT);  // his time is up
  seconds(1);
  EXPECT_EQ(Context::popUpManager().panelsNo(), 0);
}

TEST_F(DuelTest, TheBoardStaysFreeWhenTheWindowChanges) {
  window.resize({900, 1950});
  duel();
  for (Point size : {Point{768, 1024}, {1024, 768}, {1366, 768}}) {
    window.resize(size);
    frames(1);
    double top = BoardUtils::instance->getBoard().toStage({}).y;
    for (const char* side : {"tasksPlayerBgT", "tasksBotBgT"})
      EXPECT_LE(node(side).bounds(&stage()).bottom(), top) << size.x;
  }
}
