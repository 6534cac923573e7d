#include <filesystem>
#include <fstream>
#include <sstream>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/MobileGDStorageManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/StorageManager.h"
#include "core/service/RemoteService.h"
#include "core/service/ServerQueue.h"
#include "events/Openings.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/PromotionModel.h"
#include "model/UserModel.h"
#include "platform/assets/Fetch.h"
#include "platform/base/Json.h"
#include "platform/base/Zlib.h"
#include "platform/device/Page.h"
#include "platform/net/Amf3.h"
#include "tests/support/AssetFiles.h"
#include "tests/support/StartWorld.h"
#include "view/app/ServerErrorAlert.h"

using namespace game;
using namespace platform;
using Names = std::vector<std::string>;
using Kind = AnswerTable::Answer::Kind;

namespace {

std::string fileText(const char* path) {
  std::ifstream file(path, std::ios::binary);
  std::stringstream text;
  text << file.rdbuf();
  return text.str();
}

std::string shownError() {
  return argsOf<ServerError>(Context::popUpManager().getPanel<ServerErrorAlert>()->initObj).error;
}

}  // namespace

class PhoneStart : public StartWorld {
 protected:
  void waitForButtons() {
    waitFor([this] { return root().find("startGameButton") != nullptr; });
  }
  // Plays on a phone instead of the desktop's simulator.
  void pose(const char* platform, const char* system) {
    switches.set("platform", platform);
    switches.set("os-text", system);
  }
};

TEST_F(PhoneStart, ANewPlayerGetsAnAccountAndGoesOnWhereHeWas) {
  start();
  waitForButtons();
  EXPECT_EQ(asked(), (Names{"/initMobiGuest", "InitService.initGame"}));
  EXPECT_EQ(Context::storageManager().activeUser(), "7");
  server.set("CallsService.processCalls", {{"", Kind::fault}});  // what he does now doesn't arrive
  press("startGameButton");
  seconds(1);
  press("selectButton");  // the language
  waitFor(GameApp::GAME_SCREEN);
  seconds(2);
  Context::gameModel().debugWin();
  for (const char* button : {"continueButton", "level2", "playButton"}) {
    waitFor([&] { return root().find(button) != nullptr; }, 30);
    seconds(1);
    press(button);
  }
  waitFor([] { return Context::userModel().currentLevel == 2; });
  asked();
  start();
  waitForButtons();
  EXPECT_EQ(asked(), (Names{"/initMobi", "CallsService.processCalls", "InitService.initGame"}))
      << "what waits goes first";
  EXPECT_FALSE(Context::serverQueue().hasCallsInQueue());
}

TEST_F(PhoneStart, AnimalsMoveWhileItLoads) {
  start();
  waitFor(GameApp::START_SCREEN);
  Node* animals = root().find("animals");
  ASSERT_TRUE(animals);
  Rect before = animals->bounds(nullptr);
  EXPECT_FALSE(before.empty());
  seconds(0.5);
  EXPECT_NE(animals->bounds(nullptr), before);
}

TEST_F(PhoneStart, TakesTheNewestGameDataThatItCanGet) {
  struct Case {
    const char *kept, *revision, *experiment;  // what the phone has, and what the server says
    const char *asked, *keptThen;
  };
  pose("Android", "Linux");
  server.set("/assets/mobileData.bin", {{fileText("assets/mobileData.bin")}});
  initReply.set("assetPath", "http://assets.example");
  for (auto [kept, revision, experiment, revAsked, keptThen] : {Case{"5|v16.0|0", "5", "", "", "5|v16.0|0"},
                                                                {"5|v16.0|0", "6", "", "6", "6|v16.0|0"},
                                                                {"5|v16.0|0", "5", "3", "3", "5|v16.0|3"},
                                                                {"5|v16.0|3", "5", "", "5", "5|v16.0|0"},
                                                                {"5|v15.9|0", "5", "", "5", "5|v16.0|0"},
                                                                {"5|v16.0|0", "new", "", "", "5|v16.0|0"}}) {
    SCOPED_TRACE(std::string(kept) + " and " + revision);
    initReply.set("dataRev", revision);
    initReply.set("dataRevExperiment", experiment);
    start();
    Context::storageManager().soDataRev(kept);
    waitForButtons();
    std::string rev;
    for (auto& question : server.takeQuestions())
      if (question.name == "/assets/mobileData.bin") rev = question.arguments["rev"].text();
    EXPECT_EQ(rev, revAsked);
    EXPECT_EQ(Context::storageManager().soDataRev(), keptThen);
  }
}

TEST_F(PhoneStart, ADamagedDownloadLeavesWhatIsThere) {
  pose("Android", "Linux");
  initReply.set("dataRev", 6);
  Value withoutBoosters = *parseJson(fileText("assets/mobileData.json"));
  withoutBoosters.set("HELPERS", Value::list());
  Bytes packed = deflate(writeAmf3(withoutBoosters));
  for (std::string_view content : {std::string_view(), std::string_view("nonsense"), asText(packed)}) {
    server.set("/assets/mobileData.bin", {{content}});
    start();
    waitForButtons();
    EXPECT_TRUE(Context::levelsModel().getLevel(1)) << "from the packaged copy";
    EXPECT_TRUE(Context::storageGDManager().soGameData().isNone());
    EXPECT_FALSE(Context::storageManager().soDataRev().starts_with("6")) << "it is asked for again";
  }
}

// Whatever the server does, a known player plays on, and a new one is told why not.
TEST_F(PhoneStart, GoesOnWithoutItsServer) {
  serverMayFail();
  start();
  waitForButtons();
  Context::userModel().saveUserScore(5000, 3, GameModel::END_SUCCESS);
  for (Kind kind : {Kind::fault, Kind::status, Kind::nonsense, Kind::half, Kind::silence}) {
    SCOPED_TRACE(int(kind));
    start();
    for (const char* name : {"/initMobi", "InitService.initGame", "CallsService.processCalls"})
      server.set(name, {{"", kind}});
    waitFor([this] { return root().find("startGameButton") != nullptr; },
            20);  // of which 15 wait for a silent one
    EXPECT_EQ(Context::userModel().userId(), "7");
    EXPECT_EQ(Context::userModel().user()->username, "Finch");
    EXPECT_TRUE(Context::serverQueue().hasCallsInQueue());
  }
  start();
  server.set("CallsService.processCalls", {{"", Kind::fault}});
  asked();
  waitForButtons();
  EXPECT_EQ(asked(), (Names{"/initMobi", "CallsService.processCalls", "InitService.initGame"}))
      << "one lost answer costs no other";

  struct Case {
    AnswerTable::Answer answer;
    const char* error;
  };
  for (const auto& [answer, error] : {Case{{"", Kind::fault}, "alert_serverError_offline"},
                                      {{"", Kind::nonsense}, "alert_serverError_offline"},
                                      {{Value::map({{"busy", true}})}, "alert_serverError_busy"}}) {
    SCOPED_TRACE(error);
    files.remove(SetupMap::STORAGE_NAME);
    start();
    server.set("/initMobiGuest", {answer, {initReply}});
    waitFor([this] { return root().find("okButton") != nullptr; });
    EXPECT_EQ(shownError(), error);
    seconds(0.5);
    press("okButton");
    waitForButtons();
  }
  seconds(15);  // so long a silent server is still listened to
}

TEST_F(PhoneStart, OffersTheWaysInThatTheServerPermits) {
  struct Case {
    const char *platform, *system, *login, *shown;
  };
  switches.set("apple", "ok");
  for (auto [platform, system, login, shown] :
       {Case{"iOS", "iPhone", "{}", "startGameButton facebookButton"},
        {"iOS", "iPhone", R"({"apple_login": {"iOS": "1"}, "guest_login": {"iOS": false}})",
         "facebookButton appleButton"},
        {"Android", "Linux", R"({"apple_login": {"Android": "1"}, "facebook_login": {}})", "startGameButton"},
        {"Amazon", "Linux", R"({"facebook_login": {}})", "startGameButton facebookButton"}}) {
    pose(platform, system);
    initReply.set("third_party_login", *parseJson(login));
    start();
    waitForButtons();
    std::string visible;
    for (const char* name : {"startGameButton", "facebookButton", "appleButton"})
      if (Node* button = root().find(name); button && button->visible())
        visible += (visible.empty() ? "" : " ") + std::string(name);
    EXPECT_EQ(visible, shown) << platform << login;
    if (Node* apple = root().find("appleButton")) {
      EXPECT_LE(apple->bounds(&stage()).bottom(), node("facebookButton").bounds(&stage()).y);
    }
    files.remove(SetupMap::STORAGE_NAME);
  }
}

TEST_F(PhoneStart, OffersOnlyGamesOfItsOwnStore) {
  server.set("/promotion", {{*parseJson(R"({"gamesOrder": ["acorns", "nuts"], "gamesList": {
      "acorns": {"iosUrl": "http://a.example"}, "nuts": {"googleUrl": "http://n.example"}}})")}});
  initReply.set("xpromoUrl", "http://wood.example/promotion");
  pose("Android", "Linux");
  start();
  waitFor([] { return PromotionModel::hasPromoData(); });
  EXPECT_EQ(PromotionModel::promotionsData()["gamesOrder"], Value::list({"nuts"}));
}

TEST_F(PhoneStart, TheFirstAnswerSetsTheGameUp) {
  mayLog("http://promo.example/android");
  auto set = [this](const char* key, Value value) { initReply.set(key, std::move(value)); };
  set("splitModifier", "10-3");
  set("isTourneyAvailable", "0");
  set("debug", 1);
  set("isBuyer", "true");  // only true itself counts
  set("introPackageOn", true);
  set("facebookSale", "2");
  set("revisions", Value::map({{"minRequiredVersion", "v17"}}));
  set("disablePromo", true);
  set("livesXpromoUrl", "http://promo.example/");
  set("leaderboardApi", "");
  set("mobileStatsEndpoint", "http://stats.example");
  SetupMap::LEADERBOARD_HOST = "http://board.example/leaderboard";
  start();
  waitForButtons();
  EXPECT_EQ(LevelsModel::movesSplitPercent, 10);
  EXPECT_EQ(LevelsModel::movesSplitMax, 3);
  EXPECT_FALSE(SetupMap::TOURNAMENT_MODE);
  EXPECT_TRUE(SetupMap::TL_SHOW_ICON) << "when nothing is said";
  EXPECT_TRUE(SetupMap::ALLOW_TQA);
  EXPECT_FALSE(SetupMap::IS_BUYER);
  EXPECT_FALSE(SetupMap::DEAL_ALLOWED) << "it takes a plain false for the buyer";
  EXPECT_EQ(SetupMap::FACEBOOK_SALE_MODE, 2);
  EXPECT_EQ(SetupMap::MIN_REQUIRED_VERSION, "v17");
  EXPECT_FALSE(PromotionModel::ENABLE_CROSS_PROMOTION);
  EXPECT_EQ(PromotionModel::LIVES_CROSS_PROMOTION_ENDPOINT, "http://promo.example/android");
  EXPECT_EQ(CallsMap::TL_ENDPOINT, "http://board.example/leaderboard");
  EXPECT_TRUE(FriendsModel::ENABLE_LIFE_GIFT);
  EXPECT_EQ(core::RemoteService::PASSWORD, "acorn");
  EXPECT_EQ(core::RemoteService::SERVICES_GATEWAY, "http://wood.example/gateway");

  initReply.erase("gameServers");
  start();
  waitForButtons();
  EXPECT_EQ(core::RemoteService::SERVICES_GATEWAY, "http://wood.example/gateway") << "the stored one";
}

TEST_F(PhoneStart, ThePushServiceHearsHowFarThePlayerIs) {
  switches.set("notify", "granted");
  for (const char* column : {"levelNums", "highScores", "levelStars"})
    userData.set(column, Value::list({1, 2}));
  start();
  waitForButtons();
  const auto& calls = machine().extensions->push->calls;
  ASSERT_FALSE(calls.empty());
  EXPECT_EQ(calls.back().data["maxLevel"], 2);
}

class PageStart : public StartWorld {
 protected:
  PageStart() : StartWorld(false) {}
};

TEST_F(PageStart, ANewPlayerGoesStraightIntoTheFirstLevel) {
  switches.set("firstRun", "true");
  switches.set("debug", "true");
  switches.set("toggleDailyBonus", "yes");  // only "true" is true
  switches.set("splitModifier", "10");
  switches.set("introPackageOn", "true");
  start();
  waitFor([] { return Context::hasInstance() && Context::userModel().currentLevel == 1; });
  EXPECT_FALSE(Context::assetsManager().hasAtlases(SetupMap::commonAtlases())) << "they come while he plays";
  EXPECT_FALSE(SetupMap::RESET_CACHE);
  EXPECT_FALSE(SetupMap::TOGGLE_DAILY_BONUS);
  EXPECT_FALSE(SetupMap::DEAL_ALLOWED);
  EXPECT_EQ(LevelsModel::movesSplitPercent, 10);
  EXPECT_EQ(LevelsModel::movesSplitMax, 0);
  Context::loadController().loadAssetsInBackground();
  waitFor([] { return Context::assetsManager().hasAtlases(SetupMap::commonAtlases()); });
}

TEST_F(PageStart, AsksTheServerAgainByItself) {
  serverMayFail();
  fileRetries = 2;
  start();
  AnswerTable::Answer player{Value::map({{"userData", userData}})};
  server.set("InitService.initGame", {{"", Kind::fault}, {.kind = Kind::status}, player});
  waitFor("mapScreen");
  fileRetries = 0;
}

TEST_F(PageStart, AsksForThePlayerOnceTheServerHasHeardOfAll) {
  serverMayFail();
  fileRetries = 2;
  start();
  waitFor("mapScreen");
  server.set("CallsService.processCalls", {{"", Kind::fault}});
  Context::serverQueue().enqueueCall("UserService", "removeCoins", {3});
  seconds(0.1);
  start();
  asked();
  AnswerTable::Answer fault{"", Kind::fault};
  server.set("CallsService.processCalls", {fault, fault, fault, {true}});
  waitFor("mapScreen");
  std::string way;
  for (const std::string& name : asked())
    if (name.ends_with("processCalls") || name.ends_with("initGame")) way += name.substr(name.find('.'));
  EXPECT_EQ(way, ".processCalls.processCalls.processCalls.processCalls.initGame");
  fileRetries = 0;
}

TEST_F(PageStart, SaysWhenItCantStart) {
  switches.set("busy", "true");
  start();
  waitFor([] { return Context::hasInstance() && Context::popUpManager().panelsNo() > 0; });
  EXPECT_EQ(shownError(), "alert_serverError_busy");
  EXPECT_TRUE(root().find("okButton")) << "which loads the page again";
  switches.erase("busy");
  for (const char* missing : {"InitService.initGame", "assetPath"}) {
    SCOPED_TRACE(missing);
    start();
    server.set("InitService.initGame", {{"", Kind::fault}});
    waitFor([] { return Context::hasInstance() && Context::popUpManager().panelsNo() > 0; });
    seconds(1);
    EXPECT_FALSE(root().find("okButton")) << "a page can only be loaded again";
    EXPECT_EQ(Context::langManager().getLang("alert_serverError_title"), "Oops!") << "also without game data";
    switches.set("assetPath", "./nowhere");
    mayLog("./nowhere/assets/");
  }
}

TEST_F(PageStart, LeavesItToThePageToSayThatPicturesDontCome) {
  struct : Page {
    std::string heard;
    void call(std::string_view function, const std::vector<Value>&) override { (heard += function) += " "; }
  } page;
  machine().page = &page;
  AssetFolder site;
  std::string graphics = "/assets/graphics/web/";
  std::filesystem::create_directories(site.path + graphics);
  switches.set("assetPath", site.path);
  mayLog(site.path);
  for (bool hasFirstOnes : {false, true}) {
    for (std::string name : {"startup.webp", "startup.xml"})
      if (hasFirstOnes) std::filesystem::copy("." + graphics + name, site.path + graphics + name);
    start();
    seconds(2);
    EXPECT_EQ(std::exchange(page.heard, ""), hasFirstOnes ? "hideCover tellMissing " : "tellMissing ");
    EXPECT_EQ(Context::popUpManager().panelsNo(), 0) << "it would have no pictures either";
  }
  machine().page = nullptr;
}
