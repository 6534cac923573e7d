#include "controller/CallsMap.h"

#include "controller/MobileCallsMap.h"
#include "controller/StatsController.h"
#include "core/events/ServiceErrorEvent.h"
#include "model/EndGameLoopModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/base/Md5.h"
#include "platform/device/Page.h"
#include "tests/support/PlayerWorld.h"

using namespace game;
using platform::md5;
using platform::Value;

namespace {

// A page that notes what the game calls.
struct NotingPage : platform::Page {
  std::string heard;
  void call(std::string_view function, const std::vector<Value>& arguments) override {
    heard.append(function).append(platform::writeJson(Value::list(arguments))).append(" ");
  }
  using Page::called;
};

class CallsMapTest : public PlayerWorld {
 protected:
  explicit CallsMapTest(bool isMobile = false) : PlayerWorld(isMobile) {
    mayLog("Stats Error");
    SetupMap::API_PATH = "http://server";
    SetupMap::SECRET_KEY = "key";
    CallsMap::STATS_ENDPOINT = "http://server/stats";
    Context::registerCallsMap(isMobile ? platform::make<MobileCallsMap>() : platform::make<CallsMap>());
    UserModel& user = Context::userModel();
    user.setFacebookId("7");
    user.setToken("token");
  }
  // All that was asked since the last time.
  std::vector<AnswerTable::Question> asked() {
    seconds(0.1);
    return server.takeQuestions();
  }
  // The records of a batch for the data service, or of one for the statistics.
  Value records(const AnswerTable::Question& question) {
    auto data = platform::parseJson(question.arguments["data"].text());
    return question.name == "/stats" ? (*data)["data"][0]["items"] : *data;
  }

  CallsMap& calls() { return Context::callsMap(); }
};

struct MobileCallsMapTest : CallsMapTest {
  MobileCallsMapTest() : CallsMapTest(true) {}
};

TEST_F(CallsMapTest, SignsWhatItAsks) {
  calls().getFBData({});
  calls().deleteApprequests(Value::list({"1", "2"}));
  calls().changeLocale("de");
  auto questions = asked();
  ASSERT_EQ(questions.size(), 3);
  EXPECT_EQ(questions[0].arguments["hash"], md5("7tokenkey"));
  EXPECT_EQ(questions[1].arguments["requestIdsJSON"], "[\"1\",\"2\"]");
  EXPECT_EQ(questions[2].arguments, Value::map({{"uid", "7"},
                                                {"lang_code", "de"},
                                                {"isGuest", "false"},
                                                {"token", "token"},
                                                {"hash", md5("7tokenkey")}}));
}

TEST_F(CallsMapTest, TalksToThePage) {
  NotingPage page;
  calls().likeMe();
  EXPECT_TRUE(CallsMap::hasLiked) << "also without a page";
  platform::machine().page = &page;
  calls().registerCallbacks();
  page.called("likeCallback", false);
  EXPECT_FALSE(CallsMap::hasLiked);
  Value friends = Value::list();
  for (int i = 0; i < 60; ++i) friends.push(i);
  calls().sendGifts("life", friends);
  EXPECT_EQ(friends.size(), CallsMap::MAX_FRIENDS);
  EXPECT_TRUE(page.heard.starts_with("Zrn_send_gifts_js[\"life\",[0,1,"));

  page.heard.clear();
  Context::dispatcher()->send(core::ServiceErrorEvent::SERVICE_CALL_ERROR, {"no whole answer in time"});
  EXPECT_EQ(page.heard, "");
  Value refusal = Value::map({{"code", "Client.Authentication"}});
  Context::dispatcher()->send(core::ServiceErrorEvent::SERVICE_CALL_ERROR, {refusal});
  EXPECT_EQ(page.heard, "renewPassword[\"7\"] ");
  page.called("passwordCallback", "new");
  EXPECT_EQ(core::RemoteService::PASSWORD, "new");
}

TEST_F(CallsMapTest, PostsWaitForPermission) {
  NotingPage page;
  platform::machine().page = &page;
  calls().registerCallbacks();
  calls().addPendingOGCall("http://network/first", {});
  calls().addPendingOGCall("http://network/second", Value::map({{"a", 1}}));
  page.called("permissionsCallback", "email");
  EXPECT_TRUE(asked().empty());
  page.called("permissionsCallback", "email,publish_actions");
  auto questions = asked();
  ASSERT_EQ(questions.size(), 1);
  EXPECT_EQ(questions[0].name, "/second");
  EXPECT_TRUE(calls().hasPublishPermission());
  Context::storageManager().userData().set("hasPublishPermission", false);
  EXPECT_FALSE(calls().hasPublishPermission()) << "what is stored counts";
}

TEST_F(CallsMapTest, StatisticsGoOutInBatches) {
  CallsMap::AWS_INIT_ENDPOINT = "http://server/auth";
  CallsMap::AWS_RELAY_ENDPOINT = "http://server/relay";
  CallsMap::generateLevelplayHash();
  calls().addStatsEvent("level_fail", Value::map({{"level_id", 3}}));
  calls().addStatsEvent("buyer_stats", Value::map({{"max_level", 3}}));
  calls().addStatsEvent("free_coin_award", Value::map({{"value", 3}}));
  EXPECT_TRUE(asked().empty());
  calls().sendStatsEvents();
  calls().sendStatsEvents();
  auto questions = asked();
  ASSERT_EQ(questions.size(), 2);
  Value stream = records(questions[0]), stats = records(questions[1]);
  EXPECT_EQ(questions[0].arguments["hash"], md5("token7"));
  ASSERT_EQ(stream.size(), 2);
  EXPECT_EQ(stream[0]["type"], "fail_reason");
  EXPECT_EQ(stream[0]["round_hash"], CallsMap::roundHash());
  EXPECT_EQ(stream[0]["gameId"], "mossquill");
  EXPECT_EQ(stream[1]["type"], "free_coin_award");
  ASSERT_EQ(stats.size(), 2);
  EXPECT_EQ(stats[0]["type"], "level_fail");
  EXPECT_EQ(stats[0]["data"]["platform"], "facebook_desktop");
  EXPECT_FALSE(stats[0]["data"].has("round_hash")) << "the copy for the stream is one";
  EXPECT_EQ(stats[1]["type"], "buyer_stats");
}

TEST_F(CallsMapTest, DamagedStatisticsMakeRoomForNewOnes) {
  Value user = Context::storageManager().userData();
  for (const char* kept : {"[]", "[1, null]", "{}", R"([{"items": 5}, {"items": []}])"}) {
    user.set("stats", *platform::parseJson(kept));
    calls().addStatsEvent("rating", Value::map({{"rated", 1}}));
    EXPECT_EQ(user["stats"][0]["items"].size(), 1) << kept;
  }
}

TEST_F(CallsMapTest, StatisticsTellOfTournamentsAndSets) {
  CallsMap::AWS_INIT_ENDPOINT = "http://server/auth";
  CallsMap::AWS_RELAY_ENDPOINT = "http://server/relay";
  Context::tourneySystem().playingNowTGame = true;
  CallsMap::generateRoundHash();
  calls().addStatsEvent("helper", Value::map({{"level_id", 3}}));
  Context::tourneySystem().playingNowTGame = false;
  Context::endGameLoopModel().isSetStarted = true;
  calls().addStatsEvent("attempts", Value::map({{"quest_id", 2}, {"attempt_number", 9}}));
  Context::statsController().awardStat("coins", 0, "level_won", "soft");
  Context::statsController().awardStat("coins", 5, "level_won", "soft");
  Context::endGameLoopModel().isSetStarted = false;
  calls().sendStatsEvents();
  Value stream = records(asked()[0]);
  ASSERT_EQ(stream.size(), 3);
  EXPECT_EQ(stream[0]["round_hash"], CallsMap::roundHash());
  EXPECT_EQ(stream[0]["out_of_moves"], true);
  EXPECT_EQ(stream[1]["event_type"], "endgame");
  EXPECT_TRUE(stream[1]["quest_id"].isNone());
  EXPECT_EQ(stream[1]["attempt_number"], 1);
  EXPECT_EQ(stream[2]["currency_val"], 5);
}

TEST_F(CallsMapTest, ThePageSendsWithCredentialsThatLast) {
  NotingPage page;
  platform::machine().page = &page;
  CallsMap::IS_BROWSER_AWS_COMPAT = true;
  CallsMap::AWS_INIT_ENDPOINT = "http://server/auth";
  auto credentials = [](double hours) {
    double expiration = double(platform::machine().clock.sinceEpoch()) / 1000 + hours * 3600;
    return Value::map({{"AccessKeyId", "id"}, {"Expiration", expiration}});
  };
  Value user = Context::storageManager().userData();
  Value fresh = credentials(40);
  server.set("/auth", {{"nonsense"}, {fresh}});

  user.set("awsAuth", credentials(3));
  calls().initAWSStats();
  EXPECT_TRUE(asked().empty());
  seconds(3601);
  EXPECT_EQ(server.takeQuestions().size(), 1) << "two hours before they end";

  user.set("awsAuth", credentials(1.5));
  calls().initAWSStats();
  EXPECT_EQ(asked().size(), 1);
  EXPECT_EQ(user["awsAuth"], *platform::parseJson(platform::writeJson(fresh)));
  calls().addStatsEvent("rating", Value::map({{"rated", 1}}));
  calls().sendStatsEvents();
  EXPECT_EQ(asked().size(), 1) << "the statistics' own way";
  EXPECT_TRUE(page.heard.starts_with("postToAWSKinesis[\"id\",null,null,")) << page.heard;
}

TEST_F(CallsMapTest, StepsAreTakenOnce) {
  calls().funnel("early");
  CallsMap::FUNNEL_ENDPOINT = "http://server/funnel";
  for (const char* step : {"early", "map", "map"}) calls().funnel(step);
  calls().funnelT("tourClick");
  auto questions = asked();
  ASSERT_EQ(questions.size(), 1);
  EXPECT_EQ(questions[0].name, "/funnel/map/mossquill");
}

TEST_F(MobileCallsMapTest, SignsIn) {
  UserModel& user = Context::userModel();
  auto* phoneCalls = dynamic_cast<MobileCallsMap*>(&calls());
  phone.social->setting = "ok";
  phone.social->openSession({});
  SetupMap::MOBILE_SIMULATOR_TESTING = false;
  SetupMap::PLATFORM = "Amazon";
  SetupMap::MOBILE_SIMULATOR_TESTING = false;
  phoneCalls->initMobi({}, {});
  phoneCalls->mergeGuestToFB("guest", {}, {});
  user.setFacebookId("unidentified");
  phoneCalls->initMobiGuest({}, {});
  SetupMap::USE_DEBUG_HASH = true;
  SetupMap::DEBUG_HASH = "debug";
  phoneCalls->initMobiGuest({}, {});
  auto questions = asked();
  ASSERT_EQ(questions.size(), 4);
  EXPECT_EQ(questions[0].arguments["hash"], md5("7stand-inkey"));
  EXPECT_EQ(questions[0].arguments["platform"], "aws");
  EXPECT_EQ(questions[1].arguments["guestId"], "guest");
  EXPECT_EQ(questions[2].arguments["hash"], md5("key"));
  EXPECT_EQ(questions[2].arguments["userId"], "");
  EXPECT_EQ(questions[3].arguments["hash"], "debug");
}

TEST_F(MobileCallsMapTest, AsksFriendsThroughThePhone) {
  auto& social = *phone.social;
  calls().inviteFriends();
  EXPECT_TRUE(social.calls.empty()) << "nobody is signed in";
  social.setting = "ok";
  social.openSession({});
  calls().sendGifts("wand", Value::list({"1", "2"}));
  ASSERT_EQ(social.calls.size(), 2);
  EXPECT_EQ(social.calls[1].data["recipients"].size(), 2);
  EXPECT_EQ(social.calls[1].data["data"], R"({"data": {"gift": "wand", "qty": 1}})");
  phone.rating->setting = "on";
  calls().rateGame();
  EXPECT_EQ(phone.rating->calls.size(), 1);
  EXPECT_EQ(records(asked()[0])[0]["type"], "rating");
}

}  // namespace
