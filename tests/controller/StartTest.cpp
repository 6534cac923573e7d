#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/events/ScreenEvent.h"
#include "core/events/SoundEvent.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/StorageManager.h"
#include "core/service/ServerQueue.h"
#include "events/Openings.h"
#include "model/EndGameLoopModel.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/ProductsModel.h"
#include "model/ProfileModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"
#include "platform/extensions/Extensions.h"
#include "platform/net/Form.h"
#include "tests/support/ServedWorld.h"
#include "view/level/LevelEndPanel.h"

using namespace game;
using namespace platform;
using Kind = Trouble::Kind;

namespace {

class StartTest : public ServedWorld {
 protected:
  using ServedWorld::ServedWorld;

  void win(int level) {
    if (!Context::gameModel().started()) Context::gameModel().startGame(level);
    EXPECT_EQ(Context::userModel().currentLevel, level);
    Context::gameModel().debugWin();
    seconds(0.1);
  }
  // Into a level that any player may play.
  void play(int level) {
    Context::tutorialsModel().loadTutorials({});  // they would hold it up
    Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                                {.screenName = "gameScreen", .initObj = Value::map({{"level", level}})});
    waitFor([] { return Context::gameModel().playing; }, 40);
  }
  static void passLevels(int first, int last) {
    core::ServerQueue::Together all(Context::serverQueue());
    for (int level = first; level <= last; ++level)
      Context::serverQueue().enqueueCall("UserService", "saveUserData", {level, 1000, 1, 0, 0});
  }
  void buyAndSpend() {
    Context::helpersModel().buyHelperPackage("smash");
    Context::helpersModel().spend("smash");
    Context::productsModel().purchaseProduct("101");  // coins
    Context::productsModel().purchaseProduct("302");  // a heart
    Context::livesModel().removeLife();
    Context::userModel().rateGame();
    speak("de");
  }
  static void signOut() {
    Context::userModel().logoutUser();
    Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = "startScreen"});
  }
  static void speak(const std::string& locale) {
    Context::userModel().setLocale(locale);
    Context::callsMap().changeLocale(locale);
  }

  // What the player sees of his account, as far as the server can know it.
  static std::string account() {
    const UserModel& user = Context::userModel();
    Value state =
        Value::list({user.userId(), user.locale(), user.coins(), user.points(), user.getMaxCompletedLevel(),
                     Context::helpersModel().getAmount("smash"), user.hasRated(),
                     Context::livesModel().fullLives(), Context::livesModel().lifeSlots()});
    return writeJson(state);
  }
  static size_t waiting() { return Context::storageManager().userData()["callsQueue"].size(); }
};

struct PageStartTest : StartTest {
  PageStartTest() : StartTest(false) { openPage(); }
  void startLevel() {
    start();
    waitFor([] { return Context::hasInstance() && Context::gameModel().playing; }, 30);
  }
};

}  // namespace

TEST_F(StartTest, ANewPhoneGetsAnIdentityAndGoesOnWhereItWas) {
  enter();
  EXPECT_EQ(screen(), "gameScreen") << "a new player begins at once";
  EXPECT_TRUE(Context::userModel().userId().starts_with("guest_"));
  win(1);
  buyAndSpend();
  std::string before = account();
  enter();
  EXPECT_EQ(account(), before);
  EXPECT_EQ(Context::userModel().nextNewLevel(), 2);
}

TEST_F(StartTest, AGuestSignsInAndKeepsWhatHeHas) {
  serverMayFail();
  for (const char* locale : {"de", "fr"}) {  // the second phone is new to his account
    files = MemoryFiles();
    switches.set("social", locale == std::string("fr") ? "ok" : "off");
    enter();
    win(1);
    speak(locale);
    Context::dispatcher()->send(core::SoundEvent::TOGGLE_SOUNDS);
    int coins = Context::userModel().coins();
    Context::userModel().loginUser();
    waitFor([coins] { return Context::userModel().coins() > coins; });  // thanks for signing in
    for (int run = 0; run < 3; ++run) {
      EXPECT_EQ(Context::userModel().userId(), DebugData::FBID);
      EXPECT_TRUE(Context::isFBConnected());
      EXPECT_EQ(Context::userModel().getMaxCompletedLevel(), 1);
      EXPECT_EQ(Context::userModel().locale(), "de") << "his own, if he has chosen one before";
      EXPECT_FALSE(Context::soundsMap().soundsActive());
      trouble.kind = run == 1 ? Kind::off : Kind::none;
      enter();
    }
  }
}

TEST_F(StartTest, ALoginThatBrokeOffIsMadeUpForAtTheNextStart) {
  serverMayFail();
  int account = 100;
  for (auto [phone, system] : {std::pair{"Android", "Linux"}, {"iOS", "iPhone"}, {"", "Windows"}})
    for (Kind kind : {Kind::off, Kind::nonsense, Kind::silent, Kind::lost}) {
      SCOPED_TRACE(std::string(system) + " " + std::to_string(int(kind)));
      files = MemoryFiles();
      switches = Value::map({{"platform", phone},
                             {"os-text", system},
                             {"social", "ok"},
                             {"account", std::to_string(++account)}});
      enter();
      win(1);
      Context::productsModel().purchaseProduct("101");
      seconds(1);
      int coins = Context::userModel().coins();
      trouble.kind = kind;
      Context::userModel().loginUser();
      seconds(2);
      trouble.kind = Kind::none;
      start();
      SocialNetwork& social = *machine().extensions->social;
      waitFor([&] { return !social.calls.empty(); });
      seconds(1.2);  // it takes a moment to know him
      if (*phone) social.signIn();
      if (phone == std::string("Android")) social.send(SocialNetwork::SESSION_OPENED);
      seconds(10);
      EXPECT_TRUE(Context::isFBConnected());
      EXPECT_EQ(Context::userModel().getMaxCompletedLevel(), 1);
      EXPECT_GT(Context::userModel().coins(), coins) << "he gets some for signing in";
    }
}

TEST_F(StartTest, AGuestWhoHasWonNothingTakesHisCoinsAlong) {
  enter();
  int first = Context::userModel().coins();
  Context::productsModel().purchaseProduct("101");
  seconds(2);
  int bought = Context::userModel().coins();
  ASSERT_GT(bought, first);
  Context::profileModel().enableSpecialSale("autumn");
  trouble.kind = Kind::slow;
  Context::userModel().loginUser();
  seconds(3);
  Context::productsModel().purchaseProduct("101");  // the store has taken its time
  seconds(60);
  EXPECT_TRUE(Context::isFBConnected());
  EXPECT_GT(Context::userModel().coins(), 2 * bought - first) << "he gets some for signing in";
  EXPECT_EQ(Context::profileModel().getSaleId(), "autumn");
}

TEST_F(StartTest, WhoSignsOutInHisFirstRunGoesOnWhereHeWas) {
  start();
  waitFor([this] { return Context::hasInstance() && isShown("startGameButton"); }, 60);
  press("facebookButton");
  waitFor([] { return Context::gameModel().playing; }, 30);
  win(1);
  waitFor("mapScreen");
  signOut();
  waitFor([this] { return isShown("startGameButton"); });
  EXPECT_EQ(Context::friendsModel().gameFriendsCount(), 0);
  seconds(2);
  press("startGameButton");
  waitFor("mapScreen");
}

TEST_F(StartTest, WhoSignsInAfterSomebodyElseBeginsAnew) {
  switches = Value::map({{"platform", "Android"}, {"os-text", "Linux"}, {"social", "ok"}});
  start();
  auto isAtStart = [this] { return Context::hasInstance() && isShown("startGameButton"); };
  waitFor(isAtStart, 60);
  EndGameLoopModel& loop = Context::endGameLoopModel();
  for (const char* id : {"100000000000077", "100000000000088"}) {
    machine().extensions->social->account.userId = id;
    Context::userModel().loginUser();
    waitFor([] { return Context::tutorialsModel().isTutorialDisplayed("level1_1_match3"); }, 30);
    EXPECT_EQ(Context::userModel().userId(), id);
    EXPECT_EQ(Context::helpersModel().getAmount("smash"), 0);
    EXPECT_FALSE(loop.isAvailable());
    Context::helpersModel().rewardHelper("smash", 3);
    loop.run();
    loop.isSetStarted = false;
    EXPECT_TRUE(loop.isAvailable());
    win(1);
    waitFor("mapScreen");
    signOut();
    waitFor(isAtStart);
  }
}

TEST_F(StartTest, AGuestWhoHasPlayedWithoutTheServerTakesThatAlong) {
  serverMayFail();
  enter();
  trouble.kind = Kind::off;
  win(1);
  speak("de");
  for (bool isThere : {false, true}) {
    seconds(30);
    if (isThere) trouble.kind = Kind::none;
    Context::userModel().loginUser();
    seconds(5);
    EXPECT_EQ(Context::isFBConnected(), isThere);
    EXPECT_EQ(Context::userModel().getMaxCompletedLevel(), 1);
    EXPECT_EQ(Context::userModel().locale(), "de");
  }
}

TEST_F(StartTest, WhatWasLostWithoutANetworkComesBackFromThenOn) {
  serverMayFail();
  enter();
  win(1);
  trouble.kind = Kind::off;
  while (Context::livesModel().fullLives()) Context::livesModel().removeLife();
  Context::profileModel().beginWaitingForNextTournament();
  machine().clock.pass(3 * 3600);
  trouble.kind = Kind::none;
  enter();
  EXPECT_TRUE(Context::livesModel().hasMaximumLives());
  EXPECT_EQ(Context::profileModel().tournamentCooldown(), 0);
}

TEST_F(StartTest, AGrantedPackIsThereWhenTheServerIsAsked) {
  enter();
  trouble.kind = Kind::slow;  // so that it would be asked too early
  Context::userModel().removeCoins(1);
  Context::productsModel().purchaseProduct("302");
  Context::livesModel().getLives();
  seconds(12);
  int lives = Context::livesModel().fullLives();
  Context::livesModel().removeLife();  // while it is being asked
  seconds(12);
  EXPECT_EQ(Context::livesModel().lifeSlots(), 5);
  EXPECT_EQ(Context::livesModel().fullLives(), lives - 1);
}

TEST_F(StartTest, TimeSpentInTheGameIsPaidOnce) {
  enter();
  int coins = Context::userModel().coins(), award = Context::config()["ACTIVE_TIME_AWARD"].whole();
  for (int claim = 0; claim < 2; ++claim) {
    Context::userModel().awardActiveTimeBonus();
    seconds(2);
    if (isShown("okButton")) press("okButton");  // thanks for playing
    EXPECT_EQ(Context::userModel().coins(), coins + award);
  }
}

TEST_F(StartTest, ALevelIsWonWithItsLastGoal) {
  enter();
  passLevels(1, 24);
  enter();
  for (int level : {25, 26, 10001}) {  // a boss, a level of the map, a quest's
    play(level);
    meetGoals();
    enter();  // killed in the finale
    EXPECT_EQ(Context::userModel().getLevelStars(level), 1);
    std::string won = account();
    enter();
    EXPECT_EQ(account(), won) << "booked once, by the server's own count";
    EXPECT_EQ(Context::userModel().getLevelStars(level), 1);
  }
}

TEST_F(StartTest, AGuestsResultIsntToldToWhomHeSignsInAs) {
  enter();
  waitFor([] { return Context::gameModel().playing; });
  meetGoals();
  start();
  waitFor([this] { return isShown("startGameButton"); }, 60);
  EXPECT_TRUE(Context::gameModel().untoldWin);
  Context::userModel().loginUser();
  waitFor([] { return Context::isFBConnected() && !Context::gameModel().untoldWin; });
  EXPECT_EQ(Context::userModel().getMaxCompletedLevel(), 1) << "but he keeps it";
}

TEST_F(StartTest, AnEndlessStepIsWonWithItsLastGoal) {
  enter();
  int last = Context::levelsModel().maxBatchedLevel();
  passLevels(1, last);
  enter();
  int coins = Context::userModel().coins(), wage = Context::endGameLoopModel().winCoinReward();
  int steps = Context::endGameLoopModel().rewardLevels().at(0);
  for (int step = 1; step <= steps; ++step) {
    EndGameLoopModel& loop = Context::endGameLoopModel();
    EXPECT_EQ(loop.currentLevel(), step);
    loop.generateLevel();
    loop.run();
    play(loop.currentLevelVO()->number);
    meetGoals();
    if (step % 3 != 0) Context::gameModel().endGame(GameModel::END_SUCCESS);
    if (step % 3 == 2) waitFor("mapScreen");
    enter();  // killed in the finale, between it and the end panel, or before that has told the result
    EXPECT_EQ(Context::userModel().currentLevel, step % 3 ? 0 : last) << "where the map stands";
    EXPECT_EQ(Context::livesModel().fullLives(), 4);
  }
  enter();
  const EndGameLoopModel& loop = Context::endGameLoopModel();
  EXPECT_EQ(loop.currentLevel(), steps + 1);
  EXPECT_EQ(Context::userModel().coins(), coins + steps * wage + loop.rewards()[0]["coins"].whole());
}

// New levels have come, so the set has a countdown. It runs out between the finale and the next start.
TEST_F(StartTest, AStepIsWonAlsoWhenTheSetsTimeRunsOutBeforeTheNextStart) {
  enter();
  passLevels(1, Context::levelsModel().maxBatchedLevel() - 1);
  startSet();
  seconds(1);
  enter();
  EndGameLoopModel& loop = Context::endGameLoopModel();
  int coins = Context::userModel().coins() + loop.winCoinReward() + loop.rewards()[0]["coins"].whole();
  seconds(1);
  EXPECT_GT(loop.expireTimeOut(), 0);
  loop.generateLevel();
  loop.run();
  play(loop.currentLevelVO()->number);
  meetGoals();
  machine().clock.setEpoch(machine().clock.sinceEpoch() + 30 * 86'400'000LL);
  enter();
  seconds(2);
  enter();
  EXPECT_EQ(Context::userModel().coins(), coins);
  EXPECT_FALSE(Context::endGameLoopModel().isAvailable());
}

TEST_F(PageStartTest, APageGoesOnWhereItWas) {
  startLevel();
  win(1);
  buyAndSpend();
  std::string before = account();
  seconds(0.5);
  openPage();
  files = MemoryFiles();  // another browser
  start();
  waitFor("mapScreen");
  EXPECT_EQ(account(), before);
}

TEST_F(PageStartTest, WhatIsDoneWhileTheServerIsAwayIsToldLater) {
  startLevel();
  serverMayFail();
  trouble.kind = Kind::off;
  win(1);
  speak("de");
  seconds(20);
  trouble.kind = Kind::none;
  for (int run = 0; run < 2; ++run) {
    openPage();
    start();
    waitFor("mapScreen");
    EXPECT_EQ(Context::userModel().getMaxCompletedLevel(), 1);
    EXPECT_EQ(Context::userModel().locale(), "de");
    files = MemoryFiles();  // another browser: only the server knows
  }
}

TEST_F(PageStartTest, ALevelIsWonWithItsLastGoal) {
  startLevel();
  meetGoals();
  for (int run = 0; run < 2; ++run) {
    openPage();
    start();  // it was closed in the finale
    waitFor("mapScreen");
    if (run == 0) {
      auto panel = [] { return Context::popUpManager().getPanel<LevelEndPanel>(); };
      waitFor([&] { return panel() != nullptr; });
      std::vector<int> wanted;
      for (const auto& goal : Context::levelsModel().getLevel(1)->tasks) wanted.push_back(goal->amount);
      EXPECT_EQ(argsOf<LevelResult>(panel()->initObj).goals, wanted);
    }
    EXPECT_EQ(Context::userModel().getMaxCompletedLevel(), 1);
    EXPECT_EQ(Context::livesModel().fullLives(), 4);
    files = MemoryFiles();  // another browser: only the server knows
  }
}

// The server is in trouble while the game starts, while the player plays, and while it starts again.
class TroubleTest : public StartTest, public testing::WithParamInterface<Kind> {};

TEST_P(TroubleTest, CostsTheKnownPlayerNothing) {
  serverMayFail();
  enter();
  win(1);
  trouble.kind = GetParam();
  buyAndSpend();
  std::string before = account();
  seconds(1);
  enter();
  EXPECT_EQ(account(), before);
  win(2);
  Context::userModel().removeCoins(1);
  before = account();
  trouble.kind = Kind::none;
  enter();
  EXPECT_EQ(waiting(), 0u);
  EXPECT_EQ(account(), before) << "by the server's own count";
}

TEST_P(TroubleTest, ALevelIsWonWithItsLastGoal) {
  serverMayFail();
  enter();
  waitFor([] { return Context::gameModel().playing; });
  meetGoals();
  trouble.kind = GetParam();
  enter();  // killed in the finale
  std::string won = account();
  EXPECT_EQ(Context::userModel().getMaxCompletedLevel(), 1);
  EXPECT_EQ(Context::livesModel().fullLives(), 4);
  trouble.kind = Kind::none;
  for (int run = 0; run < 2; ++run) {
    enter();
    EXPECT_EQ(account(), won) << "booked once, by the server's own count";
  }
}

std::string nameOf(const testing::TestParamInfo<Kind>& kind) {
  const char* names[] = {"None", "Off", "Fails", "Nonsense", "Silent", "Lost", "Slow"};
  return names[size_t(kind.param)];
}

INSTANTIATE_TEST_SUITE_P(Server, TroubleTest,
                         testing::Values(Kind::off, Kind::fails, Kind::nonsense, Kind::silent, Kind::lost,
                                         Kind::slow),
                         nameOf);

// Every request may meet another trouble.
struct MoodyTest : StartTest, testing::WithParamInterface<int> {
  struct Moody : Trouble {
    using Trouble::Trouble;
    Random random;
    bool isMoody = false;
    Reply answer(const Request& request) override {
      double dice = random() * 2;
      kind = isMoody && dice < 1 ? Kind(1 + int(dice * 6)) : Kind::none;
      return Trouble::answer(request);
    }
  };
  Moody moody{*gameServer};
};

TEST_P(MoodyTest, WhatThePlayerHasReachedStays) {
  serverMayFail();
  moody.random.seed(GetParam());
  way = std::make_unique<DirectHttp>(moody);
  machine().http = way.get();
  enter();
  moody.isMoody = true;
  for (int level = 1; level <= 6; ++level) {
    win(level);
    Context::userModel().removeCoins(level);
    Context::productsModel().purchaseProduct(level % 2 ? "101" : "301");
    std::string before = account();
    seconds(moody.random() * 3);
    enter();
    ASSERT_EQ(account(), before) << "level " << level;
  }
  std::string before = account();
  moody.isMoody = false;
  enter();
  EXPECT_EQ(waiting(), 0u);
  EXPECT_EQ(account(), before);
}

INSTANTIATE_TEST_SUITE_P(Seeds, MoodyTest, testing::Range(1, 4));

TEST_F(StartTest, ANewPlayerWithoutAServerIsToldAndMayTryAgain) {
  serverMayFail();
  trouble.kind = Kind::off;
  start();
  waitFor([&] { return Context::hasInstance() && isShown("okButton"); });
  press("okButton");
  waitFor([&] { return isShown("okButton"); });
  trouble.kind = Kind::none;
  press("okButton");
  waitFor([&] { return isShown("startGameButton"); });
}
