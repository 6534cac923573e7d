#include "server/GameServer.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <ranges>
#include <set>
#include <stdexcept>
#include <tuple>

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Md5.h"
#include "platform/net/AmfPacket.h"
#include "platform/net/Form.h"
#include "server/Accounts.h"

using namespace game;
using namespace platform;

namespace {

constexpr int64_t hour = 3600, day = 24 * hour;

class GameServerTest : public testing::Test {
 protected:
  struct Account {
    std::string id, password;
  };

  GameServerTest() { open(); }
  ~GameServerTest() override { std::filesystem::remove_all(folder); }

  void open() {
    server = nullptr;
    auto opened = GameServer::open({.folder = folder, .now = [] { return now; }});
    if (!opened) throw std::runtime_error(opened.error());
    server = std::move(*opened);
  }

  std::string sign(const std::string& text) { return md5(text + server->settings()["SECRET_KEY"].text()); }

  // The answer, or the status as a number when it isn't 200.
  Value post(const std::string& path, const Value& fields) {
    std::string form = writeForm(fields);
    Reply reply = server->answer(
        {.method = "POST", .path = path, .body = Bytes(form.begin(), form.end()), .sender = sender});
    if (reply.status != 200) return reply.status;
    auto answer = parseJson(asText(reply.body));
    return answer ? *answer : Value();
  }
  Account guest(const std::string& id = "") {
    Value reply = post("/initMobiGuest", Value::map({{"userId", id}, {"hash", sign("")}}));
    return {reply["userId"].text(), reply["servicesHash"].text()};
  }
  Value signedForm(const std::string& id, const std::string& token) {
    return Value::map({{"userId", id}, {"token", token}, {"hash", sign(id + token)}});
  }
  Account member(const std::string& id) {
    return {id, post("/initMobi", signedForm(id, "token of " + id))["servicesHash"].text()};
  }
  // A member with points, whom others meet as their friend.
  Account winner(const std::string& id, int score = 5000) {
    Account account = member(id);
    call(account, "UserService.saveUserData", {1, score, 1, 0, 0});
    return account;
  }

  // The result; undefined when the call is refused, with the reason in `refusal`.
  Value call(const Account& account, const std::string& name, std::vector<Value> arguments = {}) {
    AmfPacket packet;
    packet.headers = {
        {"userData", false, Value::map({{"userId", account.id}, {"password", account.password}})}};
    packet.messages = {{name, "/1", Value::list(std::move(arguments))}};
    Reply reply = server->answer({.method = "POST",
                                  .path = "/gateway",
                                  .type = "application/x-amf",
                                  .body = writeAmfPacket(packet),
                                  .sender = sender});
    auto answer = readAmfPacket(reply.body);
    bool isResult = answer && answer->messages[0].target == "/1/onResult";
    refusal = isResult || !answer ? "" : answer->messages[0].value["code"].text();
    return isResult ? answer->messages[0].value : Value();
  }
  Value state(const Account& account, const char* part = "userData") {
    return call(account, "InitService.initGame")[part];
  }
  Value helper(const Account& account, const std::string& name) {
    Value helpers = state(account, "helpers");
    for (const Value& helper : helpers.items())
      if (helper["name"] == name) return helper["amount"];
    return 0;
  }

  // The account's friends whose ids begin so.
  std::vector<Value> friendsOf(const Account& account, const std::string& beginning) {
    Value all = state(account, "friends");
    std::vector<Value> friends;
    for (const Value& each : all.items())
      if (each["userId"].text().starts_with(beginning)) friends.push_back(each);
    return friends;
  }
  size_t countFriends(const Account& account, const std::string& beginning) {
    return friendsOf(account, beginning).size();
  }

  inline static int64_t now = 1'800'000'000;
  std::string sender, refusal;
  std::string folder = testing::TempDir() + "players";
  std::unique_ptr<GameServer> server;
};

}  // namespace

TEST_F(GameServerTest, AnswersOnlyWhoCanProveWhoHeIs) {
  Account anna = member("anna"), finch = guest();
  Value forged = signedForm("anna", "token of anna");
  forged.set("hash", md5("anna"));
  EXPECT_EQ(post("/initMobi", forged), 403);
  EXPECT_EQ(post("/initMobi", signedForm("anna", "another token")), 403);
  EXPECT_EQ(post("/initMobi", signedForm("anna", "")), 403);
  EXPECT_EQ(post("/getFBData", forged), 403);
  EXPECT_EQ(post("/initMobiGuest", Value::map({{"userId", ""}, {"hash", md5("")}})), 403);
  EXPECT_EQ(post("/changeLocale", Value::map({{"uid", "anna"}, {"lang_code", "de"}})), 403);
  EXPECT_EQ(post("/initMobi", signedForm("owl", "token of owl")), 403) << "she lives in the wood";
  EXPECT_NE(guest("anna").id, "anna") << "a member isn't let in as a guest";

  EXPECT_EQ(state({"anna", ""}), Value());
  EXPECT_EQ(state({"anna", finch.password}), Value());
  EXPECT_EQ(state({"nobody", anna.password}), Value());
  EXPECT_EQ(state(anna)["userId"], "anna");
  EXPECT_EQ(guest(finch.id).id, finch.id);
  EXPECT_EQ(state(finch)["userId"], finch.id) << "a phone that hasn't heard of the new password goes on";
}

TEST_F(GameServerTest, WhoWasForgottenKeepsHisName) {
  std::string name = md5("finch"), token = md5("token");
  EXPECT_NE(guest("guest_anna").id, "guest_anna");
  Value known = Value::map({{"fbid", name}, {"accessToken", token}});
  for (int visit = 0; visit < 2; ++visit) EXPECT_EQ(post("/openPage", known)["fbid"], name);
  known.set("accessToken", md5("guessed"));
  EXPECT_NE(post("/openPage", known)["fbid"], name);
}

TEST_F(GameServerTest, ManyMayComeFromOneAddress) {
  std::string form = writeForm(Value::map({{"hash", sign("")}}));
  auto join = [&](const char* path, const char* sender) {
    return server->answer(
        {.method = "POST", .path = path, .body = Bytes(form.begin(), form.end()), .sender = sender});
  };
  auto isBusy = [](const Reply& reply) { return parseJson(asText(reply.body))->has("busy"); };
  for (int i = 0; i < 500; ++i) ASSERT_FALSE(isBusy(join("/initMobiGuest", "school"))) << i;
  for (const char* path : {"/initMobiGuest", "/openPage"}) EXPECT_TRUE(isBusy(join(path, "school"))) << path;
  EXPECT_FALSE(isBusy(join("/openPage", "home")));
  now += 2;
  for (bool isLate : {false, false, true}) EXPECT_EQ(isBusy(join("/openPage", "school")), isLate);
  now += hour;
  sender = "school";
  GameServer::mostOfDay = 503;
  EXPECT_TRUE(member("anna").password.size());
  for (const char* path : {"/initMobi", "/mergeGuestToFb"})
    EXPECT_EQ(post(path, signedForm("ben", "token of ben"))["busy"], true) << "so many in a day";
  EXPECT_TRUE(member("anna").password.size()) << "she is known";
  now += day;
  GameServer::leastFree = UINTMAX_MAX;
  EXPECT_EQ(post("/initMobi", signedForm("ben", "token of ben"))["busy"], true) << "the disk is full";
  EXPECT_TRUE(member("anna").password.size());
  sender = "";
  EXPECT_TRUE(member("ben").password.size()) << "at home nobody else needs the room";
}

TEST_F(GameServerTest, DoesWhatIsQueuedOnce) {
  Account finch = guest();
  auto queued = [](const char* id, const char* service, const char* method, std::vector<Value> params) {
    return Value::map(
        {{"service", service}, {"method", method}, {"params", Value::list(std::move(params))}, {"id", id}});
  };
  Value batch = Value::list({queued("1", "UserService", "removeCoins", {10}),
                             queued("2", "UserService", "noSuchMethod", {}), 7,
                             queued("3", "HelpersService", "addHelpers", {"smash", 3})});
  call(finch, "CallsService.processCalls", {batch});
  open();  // restarted
  batch.push(queued("4", "HelpersService", "removeHelper", {"smash"}));
  call(finch, "CallsService.processCalls", {batch});
  EXPECT_EQ(state(finch)["coins"], 90);
  EXPECT_EQ(helper(finch, "smash"), 2);
}

TEST_F(GameServerTest, WhatWasDoneWithoutANetworkCountsFromThen) {
  Account anna = winner("anna"), ben = winner("ben");
  state(anna);
  now += 3 * day;
  Value batch = Value::list(), toBen = Value::list({Value::list({"ben"})});
  auto did = [&](int64_t ago, const char* service, const char* method, const Value& params) {
    batch.push(
        Value::map({{"service", service}, {"method", method}, {"params", params}, {"waited", double(ago)}}));
  };
  for (int64_t ago : {2 * day, day, 11 * hour}) did(ago, "FriendsService", "sendLives", toBen);
  did(hour / 4, "HelpersService", "addHelper", Value::list({"smash"}));
  call(anna, "CallsService.processCalls", {batch});
  EXPECT_EQ(state(anna, "helpers")[0]["cooldown"], hour * 3 / 4);
  EXPECT_EQ(friendsOf(anna, "ben").at(0)["sendLifeCooldown"], hour);
  EXPECT_EQ(post("/getFBData", signedForm("ben", "token of ben"))["appQuery"]["appRequests"].size(), 3u);
  EXPECT_EQ(state(anna, "dailyBonus")["returnDays"], 4);
}

TEST_F(GameServerTest, KeepsLittleOfWhatStrangersSend) {
  auto size = [&] {
    open();  // the start of a server tidies the file up
    return std::filesystem::file_size(folder + "/players.db");
  };
  Account finch = guest();
  auto before = size();
  for (int i = 0; i < 30; ++i) {
    Value calls = Value::list({Value::map({{"id", std::string(100'000, 'x') + std::to_string(i)}})});
    for (int j = 0; j < 100; ++j)
      calls.push(Value::map({{"id", std::string(60, 'x') + std::to_string(i * 100 + j)}}));
    call(finch, "CallsService.processCalls", {calls});
  }
  EXPECT_LT(size() - before, 200'000u);

  Accounts::mostNewcomers = 3;
  Account robin = guest();
  call(robin, "UserService.saveUserData", {1, 500, 1, 0, 0});
  Account wren = member("wren");
  call(wren, "ProfileService.tournamentResults", {true});
  for (int i = 0; i < 4; ++i) guest();
  EXPECT_EQ(state(finch), Value()) << "he has won nothing, and others came";
  EXPECT_EQ(guest(finch.id).id, finch.id) << "his phone may have more to tell";
  EXPECT_EQ(guest(robin.id).id, robin.id);
  EXPECT_EQ(countFriends(member("ben"), "wren"), 1u) << "a friend of others";
}

TEST_F(GameServerTest, NothingSentMakesRich) {
  Account finch = guest();
  struct Case {
    const char* name;
    std::vector<Value> arguments;
  };
  for (auto& [name, arguments] :
       std::vector<Case>{{"UserService.removeCoins", {-1000}},
                         {"UserService.removeCoins", {"-5"}},
                         {"UserService.removeCash", {-1e300}},
                         {"UserService.saveUserData", {}},
                         {"UserService.saveUserData", {-3, -5, 99, -1, -1}},
                         {"UserService.saveUserData", {Value::list(), Value::map(), nullptr}},
                         {"UserService.rateGame", {"'; DROP TABLE players; --"}},
                         {"UserService.purchaseProduct", {"no such product"}},
                         {"HelpersService.addHelpers", {"gold", 5}},
                         {"HelpersService.addHelpers", {"smash", -5}},
                         {"HelpersService.removeHelper", {"smash"}},
                         {"FriendsService.sendLives", {"anna"}},
                         {"ProfileService.awardTrophy", {Value::list()}},
                         {"DailyBonusService.spin", {"true"}},
                         {"DailyBonusService.spin", {false}},
                         {"EndGameService.completeEndGame", {-5, Value::map({{"coins", 1000}}), "yes"}},
                         {"EndGameService.failEndGame", {1e9}},
                         {"EndGameService.setEndGameExpire", {notGiven}},
                         {"CallsService.processCalls", {Value::map()}}})
    call(finch, name, arguments);
  EXPECT_LE(state(finch)["coins"].number(), 100 + 500 + 5 + 5) << "a spin, its day and a step";
  EXPECT_EQ(state(finch)["cash"], 0);
  EXPECT_EQ(helper(finch, "smash"), 0);
}

TEST_F(GameServerTest, AnEndlessSetGoesOnOnASecondDevice) {
  Account anna = member("anna");
  int coins = state(anna)["coins"].whole();
  for (int steps : {4, 2}) {  // the second device was open before the set began
    call(anna, "EndGameService.startEndGame", {steps, 15});
    for (int step = 1; step <= steps; ++step)
      call(anna, "EndGameService.completeEndGame", {step, nullptr, false});
  }
  EXPECT_EQ(state(anna, "endGame")["current_level"], 7);
  EXPECT_EQ(state(anna)["coins"], coins + 6 * 5 + 50) << "six steps, and the fifth one's gift";
}

TEST_F(GameServerTest, LivesGrowOnceWhoeverCountsThem) {
  Account finch = guest();
  auto lives = [&] { return call(finch, "LivesService.getLives")["lives"].number(); };
  EXPECT_EQ(lives(), 4);
  call(finch, "LivesService.removeLife");
  call(finch, "LivesService.removeLife");
  now += 600;
  EXPECT_EQ(lives(), 2.5);
  call(finch, "LivesService.addLife");  // won
  EXPECT_EQ(lives(), 3.5);
  now += 600;
  call(finch, "LivesService.addLife");  // grown, and the game has seen it
  EXPECT_EQ(lives(), 4);
  for (int i = 0; i < 5; ++i) call(finch, "LivesService.removeLife");
  EXPECT_EQ(lives(), 0);
  now += 2 * 1200;  // the game was closed
  EXPECT_EQ(lives(), 2);
  now -= day;  // the clock was ahead
  EXPECT_EQ(lives(), 2);
  now += 1200;
  EXPECT_EQ(lives(), 3);
  call(finch, "UserService.purchaseProduct", {"303"});
  call(finch, "LivesService.removeLife");
  EXPECT_EQ(call(finch, "LivesService.getLives"),
            Value::map({{"lives", 3}, {"lifeSlots", 4}, {"freeLives", day}}));
}

TEST_F(GameServerTest, AGuestTakesHisThingsAlong) {
  Account finch = guest(), anna = member("anna"), ben = member("ben");
  call(finch, "UserService.saveUserData", {1, 5000, 2, 0, 0});
  call(finch, "HelpersService.addHelpers", {"smash", 3});
  call(anna, "UserService.saveUserData", {1, 900, 3, 4, 1});
  for (const Account& each : {finch, anna})
    for (const char* pack : {"302", "303"})  // a heart, and a day of free lives
      call(each, "UserService.purchaseProduct", {pack});
  double coins = state(finch)["coins"].number() - 100 + state(anna)["coins"].number();
  double bens = state(ben)["coins"].number();
  for (std::string name : {"anna", "anna", "ben"}) {  // two answers are lost, then he takes another
    Value form = signedForm(name, "token of " + name);
    form.set("guestId", finch.id);
    EXPECT_EQ(post("/mergeGuestToFb", form)["mergeStatus"], 700);
    call(finch, "UserService.saveUserData", {1, 6000, 0, 0, 0});
    call(finch, "UserService.purchaseProduct", {"101"});  // 100 coins
  }
  EXPECT_EQ(state(ben)["coins"], bens + 100);
  EXPECT_EQ(state(ben)["highScores"], Value::list({6000}));
  Value merged = state(anna);
  EXPECT_EQ(merged["coins"], coins + 100);
  EXPECT_EQ(merged["highScores"], Value::list({6000}));
  EXPECT_EQ(merged["levelStars"], Value::list({3}));
  EXPECT_EQ(helper(anna, "smash"), 3);
  EXPECT_EQ(state(anna, "lives"), Value::map({{"lives", 6}, {"lifeSlots", 6}, {"freeLives", 2 * day}}));
}

TEST_F(GameServerTest, SigningInBringsTwentyCoinsOnce) {
  auto coinsWith = [&](const Account& finch) {
    Value form = signedForm("anna", "token of anna");
    form.set("guestId", finch.id);
    EXPECT_EQ(post("/mergeGuestToFb", form)["mergeStatus"], 700);
    return state(member("anna"))["coins"];
  };
  Account finch = guest();
  call(finch, "UserService.removeCoins", {60});
  call(finch, "ProfileService.tournamentResults", {true});
  EXPECT_EQ(coinsWith(finch), 60);
  EXPECT_EQ(state(member("anna"), "profile")["tournamentWins"], 1) << "a new account goes on with them";
  call(member("anna"), "UserService.saveUserData", {1, 5000, 1, 0, 0});
  for (int i = 0; i < 3; ++i) EXPECT_EQ(coinsWith(guest()), 62) << "two are the star's";
}

TEST_F(GameServerTest, FriendsSendLives) {
  Account anna = winner("anna"), ben = winner("ben"), carl = member("carl");
  ASSERT_EQ(countFriends(anna, "ben") + countFriends(carl, "ben"), 2u);
  auto gifts = [&] {
    return post("/getFBData", signedForm("ben", "token of ben"))["appQuery"]["appRequests"];
  };
  for (const Account& each : {anna, anna, carl})
    call(each, "FriendsService.sendLives", {Value::list({"ben", "nobody"})});
  ASSERT_EQ(gifts().size(), 1u)
      << "one in twelve hours, and of who plays: others come and go by the thousand";
  EXPECT_EQ(gifts()[0]["from"]["id"], "anna");
  EXPECT_EQ(friendsOf(anna, "ben").at(0)["sendLifeCooldown"], 12 * hour);
  Value ids = Value::list({gifts()[0]["id"]});
  post("/deleteApprequests", Value::map({{"requestIdsJSON", writeJson(ids)}}));
  EXPECT_EQ(gifts().size(), 0u);
}

TEST_F(GameServerTest, AStartTellsOfFriendsWhatTheGameShows) {
  for (int i = 0; i < 7; ++i) {
    Account wren = winner("wren" + std::to_string(i), 30000 + i);
    call(wren, "UserService.saveUserData", {2, 10, 1, 0, 0});
  }
  std::string told;
  for (const Value& wren : friendsOf(winner("anna", 34000), "wren")) told += writeJson(wren["highScores"]);
  EXPECT_EQ(told, "[10][10][30002,10][30003,10][30004,10][30005,10][30006,10]")
      << "the five best of a level, and where each of them is";
}

TEST_F(GameServerTest, NobodyMeetsOneStrangersAccountsAlone) {
  Account anna = winner("anna");
  now += hour;
  member("looks.in");
  sender = "203.0.113.9";
  std::vector<Account> strangers;
  for (int i = 0; i < 30; ++i) strangers.push_back(winner("stranger" + std::to_string(i), 40000));
  member("../initMobiGuest?hash=1&");
  sender = "";
  now += hour;
  Account ben = winner("ben"), carl = member("carl");
  for (const Account& each : {anna, ben, carl}) EXPECT_EQ(countFriends(each, "stranger"), 5u) << each.id;
  EXPECT_EQ(countFriends(anna, "ben") + countFriends(ben, "anna") + countFriends(carl, "anna"), 3u);
  EXPECT_EQ(countFriends(anna, "carl") + countFriends(anna, "l") + countFriends(anna, "."), 0u)
      << "who plays";
  for (const Value& stranger : friendsOf(anna, "stranger"))
    EXPECT_EQ(stranger["highScores"].size(), 0u) << "the level asks for 11,500";

  for (int i = 0; i < 3; ++i, now += 12 * hour)
    for (const Account& stranger : strangers)
      call(stranger, "FriendsService.sendLives", {Value::list({"anna"})});
  call(ben, "FriendsService.sendLives", {Value::list({"anna"})});
  Value gifts = post("/getFBData", signedForm("anna", "token of anna"))["appQuery"]["appRequests"];
  EXPECT_TRUE(
      std::ranges::any_of(gifts.items(), [](const Value& gift) { return gift["from"]["id"] == "ben"; }));

  for (const Account& stranger : strangers) call(stranger, "ProfileService.tournamentResults", {true});
  auto countRanked = [&](const char* period) {
    Value ranks = post("/leaderboard", Value::map({{"data", period}}))["leaderboard"];
    return std::ranges::count_if(
        ranks.items(), [](const Value& each) { return each["userId"].text().starts_with("stranger"); });
  };
  for (const char* period : {R"({"period":"daily"})", "{}"}) EXPECT_EQ(countRanked(period), 3) << period;

  now += day;
  for (const Account& stranger : strangers | std::views::reverse)
    call(stranger, "ProfileService.tournamentResults", {true});
  Value own = post("/leaderboard", Value::map({{"data", R"({"uid":"stranger0"})"}}))["user_data"];
  EXPECT_EQ(own["wins"], 2) << "he sees his own place, though others don't";
  EXPECT_EQ(countRanked("{}"), 3);
}

TEST_F(GameServerTest, DoesntStartWithTablesThatItCantUse) {
  for (std::string table : {"places", "games"}) {
    server = nullptr;
    EXPECT_TRUE(Database::open(folder + "/players.db",
                               ("DROP TABLE " + table + "; CREATE VIEW " + table + " AS SELECT 1").c_str()));
    EXPECT_FALSE(GameServer::open({.folder = folder})) << "it would refuse everybody";
    EXPECT_TRUE(Database::open(folder + "/players.db", ("DROP VIEW " + table).c_str()));
    open();
  }
  server = nullptr;
  std::string players = folder + "/players.db";
  auto refusal = [&] {
    auto opened = GameServer::open({.folder = folder});
    return opened ? "" : opened.error().substr(players.size());
  };
  EXPECT_TRUE(Database::open(players, "PRAGMA user_version = 1000"));
  EXPECT_TRUE(refusal().starts_with(" comes from a later version")) << refusal();
  EXPECT_TRUE(Database::open(players, "PRAGMA user_version = 1"));
  EXPECT_EQ(refusal(), "");
  std::fstream(players, std::ios::in | std::ios::out | std::ios::binary).seekp(64 << 10)
      << std::string(20'000, 'x');
  EXPECT_TRUE(refusal().starts_with(": database disk image is malformed\nRemove it")) << refusal();
}

TEST_F(GameServerTest, GiftsGoFromFriendToFriend) {
  Account anna = winner("anna"), ben = winner("ben");
  auto gifts = [&](const char* id) {
    std::string text;
    Value requests =
        post("/getFBData", signedForm(id, "token of " + std::string(id)))["appQuery"]["appRequests"];
    for (const Value& gift : requests.items())
      text += gift["from"]["id"].text() + ":" + gift["data"]["gift"].text() + " ";
    return text;
  };
  auto send = [&](const char* token, const char* gift) {
    return post(
        "/sendRequest",
        Value::map({{"userId", "anna"},
                    {"token", token},
                    {"to", R"(["ben","owl","nobody"])"},
                    {"data", *gift ? writeJson(Value::map({{"data", Value::map({{"gift", gift}})}})) : ""}}));
  };
  EXPECT_NE(send("token of anna", ""), 400) << "an invitation";
  EXPECT_EQ(send("guessed", "smash"), 403);
  for (const char* gift : {"smash", "smash", "life", "shuffle"}) send("token of anna", gift);
  EXPECT_EQ(gifts("ben"), "anna:smash anna:smash ")
      << "lives have their own way, and not all boosters are gifts";
  EXPECT_EQ(gifts("anna"), "owl:smash ") << "the wood gives back, one at a time";
}

TEST_F(GameServerTest, DaysInARowAndTheFreeSpin) {
  Account finch = guest();
  auto daily = [&] { return state(finch, "dailyBonus"); };
  auto expected = [](bool freeSpin, int days) {
    return Value::map({{"freeSpin", freeSpin}, {"returnDays", days}});
  };
  EXPECT_EQ(daily(), expected(true, 1));
  Value prize = call(finch, "DailyBonusService.spin", {false});
  EXPECT_TRUE(prize.isText());
  Value coins = state(finch)["coins"];
  EXPECT_EQ(call(finch, "DailyBonusService.spin", {false}), prize) << "an answer may be lost";
  EXPECT_EQ(state(finch)["coins"], coins) << "it is given once";
  call(finch, "UserService.removeCoins", {coins.whole() - 74});
  EXPECT_EQ(call(finch, "DailyBonusService.spin", {true}), Value::map({{"coins", 74}})) << "too few";
  EXPECT_EQ(daily(), expected(false, 1));
  now += day;
  EXPECT_EQ(daily(), expected(true, 2));
  now += 2 * day;
  EXPECT_EQ(daily(), expected(true, 1));
  for (int i = 0; i < 9; ++i) now += day, daily();
  EXPECT_EQ(daily(), expected(true, 7)) << "the last day's bonus goes on";
  auto won = [&](bool paid) {
    double before = state(finch)["coins"].number();
    double prize = strictNumber(call(finch, "DailyBonusService.spin", {paid}).text());
    return state(finch)["coins"].number() - before - prize;
  };
  EXPECT_EQ(won(false), 15);
  EXPECT_EQ(won(true), 15 - 75);
  now += day;
  EXPECT_EQ(won(true), 15) << "his game offers to pay";
  EXPECT_EQ(daily(), expected(false, 7));
  now += 2 * day;
  for (int i = 0; i < 3; ++i) now += day, call(finch, "LivesService.getLives");
  EXPECT_EQ(daily(), expected(true, 3)) << "he has played each day, in one page";
}

TEST_F(GameServerTest, APageFindsItsPlayerAgain) {
  Value first = post("/openPage", Value::map({{"origin", "http://wood.example"}}));
  EXPECT_EQ(first["gameServer"], "http://wood.example/gateway");
  EXPECT_EQ(first["firstRun"], "true");
  Account player{first["fbid"].text(), first["servicesHash"].text()};
  call(player, "UserService.saveUserData", {1, 500, 1, 0, 0});
  auto face = [this](const Account& of) {
    return call(of, "InitService.initGame", {})["userData"]["photoPath"].text();
  };
  EXPECT_TRUE(face(player).starts_with("http://wood.example/people/")) << face(player);
  Value phone = post("/initMobi", signedForm(player.id, first["accessToken"].text()));
  player.password = phone["servicesHash"].text();
  EXPECT_TRUE(face(player).starts_with(phone["assetPath"].text() + "/people/")) << face(player);
  Value again = post("/openPage", first);
  EXPECT_EQ(again["fbid"], first["fbid"]);
  EXPECT_EQ(again["firstRun"], "false");
  player.password = again["servicesHash"].text();
  for (int i = 0; i < 10; ++i) {
    EXPECT_NE(state(player), Value()) << "a tab stays open while others are opened";
    post("/openPage", first);
  }
  EXPECT_EQ(state(player), Value());
  EXPECT_EQ(refusal, "Client.Authentication") << "by this the tab asks for a new password";
  first.set("accessToken", "guessed");
  EXPECT_NE(post("/openPage", first)["fbid"], again["fbid"]);
}

TEST_F(GameServerTest, ABrowserThatForgotThePageStillHasItsCookie) {
  auto open = [&](const std::string& form, const std::string& cookies = "") {
    return server->answer(
        {.method = "POST", .path = "/openPage", .body = Bytes(form.begin(), form.end()), .cookies = cookies});
  };
  auto id = [](const Reply& reply) { return (*parseJson(asText(reply.body)))["fbid"].text(); };
  Reply first = open("origin=https://wood.example"), plain = open("origin=http://wood.example");
  EXPECT_TRUE(first.cookie.ends_with("; Max-Age=34560000; HttpOnly; SameSite=Lax; Secure")) << first.cookie;
  EXPECT_EQ(plain.cookie.find("Secure"), std::string::npos) << plain.cookie;
  std::string kept = first.cookie.substr(0, first.cookie.find(';'));
  EXPECT_EQ(id(open("", "other=1; " + kept + "; more=2")), id(first));
  EXPECT_EQ(id(open("fbid=gone&accessToken=x", kept)), id(first)) << "what the page has kept is of no use";
  for (const std::string& wrong :
       {kept.substr(0, kept.size() - 1), std::string("mossquill-visitor="), kept + "%"}) {
    Reply fresh = open("", wrong);
    EXPECT_NE(id(fresh), id(first)) << wrong;
    EXPECT_EQ(id(open("", fresh.cookie.substr(0, fresh.cookie.find(';')))), id(fresh))
        << "who begins anew is kept";
  }
}

TEST_F(GameServerTest, ANewVisitorReadsHisOwnLanguage) {
  for (auto [languages, locale] :
       {std::pair{"de-AT,en", "de"}, {"zh-Hant,pt-BR", "pt"}, {"nn-NO,en", "nb"}, {",,-", "en"}})
    EXPECT_EQ(post("/openPage", Value::map({{"languages", languages}}))["locale"], locale) << languages;
}

TEST_F(GameServerTest, SaysWhatItsOwnerHasWrittenForToday) {
  guest();
  std::string complaints;
  setLogSink([&](Level, std::string_view, std::string_view text) { (complaints += text) += "\n"; });
  auto answer = [&](const std::string& today, const std::string& games = "") {
    complaints.clear();
    std::ofstream(folder + "/today.json") << today;
    std::filesystem::remove(folder + "/promotion.json");
    if (!games.empty()) std::ofstream(folder + "/promotion.json") << games;
    open();
    return post("/initMobiGuest", Value::map({{"hash", sign("")}}));
  };
  Value reply = answer(R"({"sale": "sunny", "welcomeOffer": true, "appleSignIn": true, "otherGame": "acorns",
      "update": {"required": "v17.0"}, "message": {"title": "News", "message": "Hello!", "button": "Fine"}})",
                       R"({"gamesOrder": ["acorns"], "gamesList": {"acorns": {"picMed": "a.png"}}})");
  EXPECT_EQ(complaints, "");
  EXPECT_EQ(reply["facebookSale"], 3);
  EXPECT_EQ(reply["isBonus"], true);
  EXPECT_EQ(reply["third_party_login"]["apple_login"]["iOS"], true);
  EXPECT_EQ(reply["revisions"]["minRequiredVersion"], "v17.0");
  EXPECT_EQ(reply["notification"]["title"], "News");
  EXPECT_EQ(reply["disablePromo"], false);
  EXPECT_EQ(post("/otherGame", {}), *parseJson(R"({"img_url": "a.png", "game_name": "acorns"})"));
  EXPECT_EQ(post("/openPage", Value::map())["isBonus"], "true");

  const char* wrongGames = R"({"gamesOrder": {"0": "acorns"}, "gamesList": {}})";
  for (auto [today, games, complaint] :
       {std::tuple{R"({"sale": "4"})", "", "today.json: \"sale\" has to be"},
        {R"({"sail": "big"})", "", "today.json: nothing is called \"sail\""},
        {R"({"update": {"requird": "v17.0"}})", "", "today.json: \"update\" has to be"},
        {R"({"otherGame": "acorns"})", "", "today.json: \"otherGame\" has to be"},
        {"{\n\"sale\" \"big\"}", "", "today.json: line 2"},
        {"{}", wrongGames, "promotion.json: \"gamesOrder\" has to be"}}) {
    reply = answer(today, games);
    EXPECT_NE(complaints.find(complaint), std::string::npos) << complaints;
    EXPECT_EQ(reply["disablePromo"], true);
    EXPECT_TRUE(reply["facebookSale"].isNone() && reply["revisions"].isNone()) << writeJson(reply);
  }
  setLogSink({});
}

TEST_F(GameServerTest, NeverReplacesTheKeyThatPhonesKnow) {
  std::string file = folder + "/settings.json", key = server->settings()["SECRET_KEY"].text();
  open();
  EXPECT_EQ(server->settings()["SECRET_KEY"], key);
  EXPECT_NE((*GameServer::open({}))->settings()["FBID"], server->settings()["FBID"])
      << "a stranger would know whose account to take first";
  for (auto [text, complaint] : {std::pair{"{\"SECRET_KEY\": \"a\",\n}", "settings.json: line 2"},
                                 {"", "settings.json: line 1"},
                                 {"{}", "settings.json: \"SECRET_KEY\" is missing"}}) {
    std::ofstream(file) << text;
    auto opened = GameServer::open({.folder = folder});
    ASSERT_FALSE(opened);
    EXPECT_NE(opened.error().find(complaint), std::string::npos) << opened.error();
    EXPECT_EQ(std::filesystem::file_size(file), std::string_view(text).size());
  }
}

TEST_F(GameServerTest, WritesNothingIntoAFileThatWasReplaced) {
  std::string players = folder + "/players.db", backup = folder + "/backup.db";
  member("anna");
  ASSERT_TRUE(Database::open(players, ("VACUUM INTO '" + backup + "'").c_str()));
  std::filesystem::rename(backup, players);
  EXPECT_TRUE(server->isReplaced());
  EXPECT_EQ(post("/initMobi", signedForm("ben", "token of ben")), 500);
  for (const char* rest : {"-wal", "-shm"}) std::filesystem::remove(players + rest);
  auto next = std::move(*GameServer::open({.folder = folder}));
  server = nullptr;
  EXPECT_FALSE(next->isReplaced());
  server = std::move(next);
  EXPECT_EQ(state(member("anna"))["userId"], "anna");
}

TEST_F(GameServerTest, NothingStaysOfAPlayerWhoIsDeletedMeanwhile) {
  Account anna = winner("anna"), ben = winner("ben");
  call(anna, "ProfileService.tournamentResults", {true});
  call(anna, "CallsService.processCalls", {Value::list({Value::map({{"id", "phone-1-1"}})})});
  for (auto [from, to] : {std::pair{"anna", "ben"}, {"ben", "anna"}})
    post("/sendRequest", Value::map({{"userId", from},
                                     {"token", std::string("token of ") + from},
                                     {"to", writeJson(Value::list({to}))},
                                     {"data", R"({"data":{"gift":"smash"}})"}}));
  auto owner =
      std::move(*Database::open(folder + "/players.db", "INSERT INTO games (player) VALUES ('anna')"));
  auto traces = [&] {
    std::set<std::string> tables;
    for (const auto& table : owner->run("SELECT name FROM sqlite_master WHERE type = 'table'"))
      for (const auto& row : owner->run(("SELECT * FROM " + table[0].text()).c_str()))
        if (std::ranges::find(row, Value("anna")) != row.end()) tables.insert(table[0].text());
    return tables;
  };
  EXPECT_EQ(traces().size(), 10u) << "the test has to leave some everywhere";
  owner->run("DELETE FROM players WHERE id = 'anna'");
  EXPECT_EQ(traces(), std::set<std::string>());
  EXPECT_EQ(state(anna), Value());
}

TEST_F(GameServerTest, KeepsGamesForOthersToMeet) {
  auto ask = [&](const char* record, const char* reached, const char* level = "0") {
    return post("/getGame",
                Value::map({{"record_id", record}, {"max_level", reached}, {"setTourneyLevel", level}}));
  };
  auto actions = [](const Value& scores, int time, const std::string& action = "", int left = 24) {
    Value first = Value::map({{"scores", 0}, {"time", 60000}}), item = Value::map({{"scores", scores},
                                                                                   {"time", time},
                                                                                   {"action", action},
                                                                                   {"type", "collectItems"},
                                                                                   {"color", 4},
                                                                                   {"taskCounter", left}});
    Value pause = Value::map({{"scores", 0}, {"time", time}});
    return Value::list({first, pause, item, item});
  };
  auto store = [&](const char* player, double level, const Value& data, const char* valid = "1") {
    Value form = signedForm(player, "token of " + std::string(player));
    form.set("is_valid", valid);
    form.set("data", writeJson(Value::map({{"levelId", level}, {"gameTime", 5}, {"data", data}})));
    return post("/storeGame", form);
  };
  auto kept = [&] {  // the players' games of level 5001
    std::set<double> records;
    for (int i = 0; i < 100; ++i) {
      Value game =
          post("/getGame", Value::map({{"setTourneyLevel", "5001"}, {"round_num", std::to_string(i % 3)}}));
      if (game["recordId"].number() > 1000) records.insert(game["recordId"].number());
    }
    return records;
  };
  EXPECT_EQ(ask("731", "0")["recordId"], 731) << "beginners' first";
  EXPECT_EQ(ask("0", "0")["status"], false) << "no level for somebody who hasn't passed one";
  EXPECT_LT(ask("0", "26")["levelId"].whole(), 5008);

  struct Case {
    int level;
    Value data;
    const char* valid = "1";
  };
  for (const Case& game :
       {Case{5001, actions(470, 40000), "0"}, Case{5001, Value::map()},
        Case{5001, actions(490, 40000)},                 // more than its goals bring
        Case{5001, actions("999999999", 40000)},         // the game reads texts, too
        Case{5001, actions(480, 6000)},                  // quicker than anybody's fingers
        Case{5001, actions(0, 500, "", 0)},              // a whole goal at once
        Case{5001, actions(470, 40000, "", 1'000'000)},  // more pieces left than the goal asks for
        Case{5001, actions(20, 40000)},                  // who stands idle is no opponent
        Case{5001, actions(470, 40000, std::string(200'000, 'x'))}, Case{12, actions(7, 40000)},
        Case{5999, actions(7, 40000)}, Case{5001, "'; DROP TABLE games; --"}})
    store("ben", game.level, game.data, game.valid);
  EXPECT_EQ(post("/storeGame", Value::map({{"is_valid", "1"}})), 403);
  EXPECT_EQ(kept().size(), 0u);
  for (double level : {5001., 5001.5, 5001.25}) store("ben", level, actions(480, 8000));  // in 16 seconds
  store("anna", 5001, actions("470", 2'147'483'647));
  open();  // restarted
  auto records = kept();
  ASSERT_EQ(records.size(), 2u) << "one of each player's";
  Value game = ask(std::to_string(int(*records.rbegin())).c_str(), "0");
  EXPECT_EQ(game["levelId"], 5001);
  EXPECT_EQ(game["data"][2]["scores"], 470) << "as it was read";
  EXPECT_EQ(game["data"][1]["time"], 20000) << "nobody stands still";

  sender = "203.0.113.9";
  for (int i = 0; i < 30; ++i) store(("stranger" + std::to_string(i)).c_str(), 5001, actions(470, 40000));
  auto met = kept();
  EXPECT_TRUE(std::ranges::includes(met, records)) << "they have come from elsewhere in that hour";
  EXPECT_LE(met.size(), 5u) << "of one address, or one hour";
}

TEST_F(GameServerTest, RanksWinnersByDayAndCountry) {
  Account anna = member("anna");
  auto ask = [&](const char* period, const char* modifier, const char* country = "us") {
    return post(
        "/leaderboard",
        Value::map(
            {{"data",
              writeJson(Value::map(
                  {{"period", period}, {"modifier", modifier}, {"country", country}, {"uid", "anna"}}))}}));
  };
  EXPECT_EQ(ask("daily", "none")["user_data"], false);
  call(anna, "ProfileService.tournamentResults", {false});
  for (int i = 0; i < 60; ++i) call(anna, "ProfileService.tournamentResults", {true});
  Value today = ask("daily", "none");
  EXPECT_EQ(today["leaderboard"][0]["userId"], "anna");
  EXPECT_EQ(today["user_rank"], 0) << "counted from there";
  EXPECT_EQ(ask("daily", "country", "de")["user_data"], false);
  Value german = signedForm("anna", "token of anna");
  german.set("country", "de");
  post("/initMobi", german);
  EXPECT_EQ(ask("daily", "country", "de")["user_data"]["country"], "de") << "as her phone has said";
  EXPECT_EQ(ask("daily", "none")["leaderboard"][0]["country"], "de") << "also for all others";
  auto coins = [&] { return call(anna, "InitService.initGame", {})["userData"]["coins"].whole(); };
  int before = coins();
  Account ben = member("ben");
  for (int i = 0; i < 10; ++i) call(ben, "ProfileService.tournamentResults", {true});
  double bens = state(ben)["coins"].number();
  now += day;
  EXPECT_EQ(ask("daily", "none")["user_data"], false) << "each day begins anew";
  for (int i = 0; i < 2; ++i) EXPECT_EQ(coins(), before + 500) << "the first place's, once";
  call(anna, "ProfileService.tournamentResults", {true});
  EXPECT_EQ(state(ben)["coins"], bens + 300) << "the second's, though the first one has won again meanwhile";
  EXPECT_EQ(ask("global", "none")["user_data"]["wins"], 21) << "nobody has time for more than 20 in a day";
  EXPECT_EQ(post("/leaderboard", Value::map({{"data", "{"}})), 400);
  Value endless = Value::map();
  for (int i = 0; i < 101; ++i) endless.set(std::to_string(i), "");
  EXPECT_EQ(post("/leaderboard", endless), 400);
}

TEST_F(GameServerTest, TellsWhoStandsBesideAPlayer) {
  auto name = [](int number) { return "m" + std::to_string(number); };
  for (int i = 10; i < 70; ++i) call(member(name(i)), "ProfileService.tournamentResults", {true});
  auto ask = [&](int number) {  // eleven who live in the wood have won more
    return post("/leaderboard", Value::map({{"data", writeJson(Value::map({{"uid", name(number)}}))}}));
  };
  auto ids = [](const Value& list) {
    std::string text;
    for (const Value& one : list.items()) text += one["userId"].text() + " ";
    return text;
  };
  Value far = ask(19);
  EXPECT_EQ(far["leaderboard"].size(), 50u);
  EXPECT_EQ(far["leaderboard"][49]["userId"], "m31");
  EXPECT_EQ(far["user_rank"], 61);
  EXPECT_EQ(ids(far["user_minus"]) + "| " + ids(far["user_plus"]), "m23 m22 m21 m20 | m18 m17 m16 m15 ");
  Value near = ask(32);
  EXPECT_EQ(ids(near["user_minus"]) + "| " + ids(near["user_plus"]), "| m30 m29 m28 ");
}
