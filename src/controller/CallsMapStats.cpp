#include <algorithm>
#include <cctype>
#include <initializer_list>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/StorageManager.h"
#include "core/service/ScriptCaller.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/EndGameLoopModel.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/ProfileModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Md5.h"
#include "platform/device/Page.h"

using namespace platform;
using core::ObjectUtil;
using core::ScriptCaller;

namespace game {
namespace {

bool isOneOf(std::string_view type, std::initializer_list<std::string_view> types) {
  return std::ranges::find(types, type) != types.end();
}

int64_t seconds() { return machine().clock.sinceEpoch() / 1000; }

Value::Entry platformField(std::string_view phone) {
  std::string account = Context::isFBConnected() ? "facebook_" : "guest_";
  return {"platform", account.append(Context::isMobile() ? phone : "desktop")};
}

// The data service's name for a type of event.
std::string_view streamType(std::string_view type) {
  if (type == "bubble_delta") return "moves_left";
  if (type == "level_fail") return "fail_reason";
  if (type == "helper_pre") return "helper";
  return type;
}

std::string streamPlatform() {
  if (SetupMap::PLATFORM == "Amazon") return "aws";
  std::string name = SetupMap::PLATFORM;
  std::ranges::transform(name, name.begin(), [](unsigned char sign) { return char(std::tolower(sign)); });
  return name;
}

void addEndGameFields(std::string_view type, Value& record) {
  EndGameLoopModel& loop = Context::endGameLoopModel();
  record.set("event_type", "endgame");
  record.set("event_id", std::to_string(loop.currentSet()));
  record.set("event_step", std::to_string(loop.currentLevel()));
  record.set("maxLevel", Context::userModel().getMaxCompletedLevel());
  if (type == "fail_reason") {
    auto level = Context::levelsModel().getLevel(record["level_id"].whole());
    record.set("is_fuu", level ? level->is_fuuu : 0);
  }
  if (isOneOf(type, {"helper", "helper_use"}))
    record.set("attempt_number", Context::gameModel().currAttemptsNum);
  if (type != "event_award") record.set("round_hash", CallsMap::roundHash());
  if (record["quest_id"]) record.set("quest_id", nullptr);
  if (record["attempt_number"]) record.set("attempt_number", loop.getAttemptsNo() + 1);
}

}  // namespace

void CallsMap::generateLevelplayHash() { _levelplayHash = md5(ObjectUtil::getGUID()); }
void CallsMap::generateRoundHash() { _roundHash = ObjectUtil::getGUID(); }

void CallsMap::addStatsEvent(std::string_view type, Value data, std::string_view category) {
  if (type != "buyer_stats") addStreamEvent(streamType(type), data);
  if (type == "free_coin_award" || !SetupMap::SEND_STATS || STATS_ENDPOINT.empty()) return;
  auto [platform, name] = platformField(core::DisplayUtil::getPlatform());
  data.set("gameId", SetupMap::GAME_NAME);
  data.set("uid", Context::userModel().userId());
  data.set(platform, name);
  data.set("timestamp", seconds());
  if (Context::endGameLoopModel().isSetStarted &&
      isOneOf(type, {"attempts", "fail_reason", "moves_left", "helper", "helper_use", "award"}))
    addEndGameFields(type, data);
  Value user = Context::storageManager().userData();
  int place = category == APP_STATS_CATEGORY ? 0 : 1;
  if (!user["stats"][place]["items"].isList()) {  // none wait, or they are damaged
    auto empty = [](std::string_view name) {
      return Value::map({{"category", name}, {"items", Value::list()}});
    };
    user.set("stats", Value::list({empty(APP_STATS_CATEGORY), empty(USER_STATS_CATEGORY)}));
  }
  Value items = user["stats"][place]["items"];
  items.push(Value::map({{"type", type}, {"data", data}}));
}

void CallsMap::sendStatsEvents() {
  sendStream(_mainStream);
  if (!SetupMap::SEND_STATS || STATS_ENDPOINT.empty()) return;
  core::StorageManager& storage = Context::storageManager();
  Value stats = storage.userData()["stats"];
  if (stats.isNone()) return;
  storage.userData().erase("stats");
  storage.flushData();
  ScriptCaller::call(STATS_ENDPOINT, {}, {*this, [] { log(Level::warning, "stats", "Stats Error"); }},
                     Value::map({{"data", writeJson(Value::map({{"data", stats}}))}}));
}

void CallsMap::addStreamEvent(std::string_view type, const Value& data) {
  if (!SetupMap::SEND_STATS || AWS_INIT_ENDPOINT.empty()) return;
  Value record = ObjectUtil::cloneObject(data);
  const TournamentSystem& tournament = Context::tourneySystem();
  if (tournament.playingNowTGame && isOneOf(type, {"helper", "helper_use", "mq_tournament"}))
    record.set("round_hash", _roundHash);
  if (tournament.playingNowTGame && isOneOf(type, {"helper", "helper_use"})) {
    bool hasMoves = Context::gameModel().movesLeft() > 0;
    record.set("out_of_moves", !hasMoves && !tournament.isTimerForPlayerEnd());
    record.set("out_of_time", hasMoves && tournament.isTimerForPlayerEnd());
    record.set("timer_on", tournament.isPlayerTimerOn());
    record.set("bot_finish", tournament.isBotFinishedPlaying() && tournament.bot().hasMetAllTasks());
  }
  if (!tournament.playingNowTGame && isOneOf(type, {"fail_reason", "moves_left", "attempts"}))
    record.set("round_hash", _levelplayHash);
  std::string phone = streamPlatform();
  auto [platform, name] = platformField(phone);
  record.set("gameId", Context::isMobile() ? SetupMap::GAME_NAME + "_" + phone : SetupMap::GAME_NAME);
  record.set("uid", Context::userModel().userId());
  record.set(platform, name);
  record.set("timestamp", seconds());
  record.set("type", type);
  if (Context::endGameLoopModel().isSetStarted &&
      isOneOf(type, {"attempts", "fail_reason", "moves_left", "helper", "helper_use", "event_award"}))
    addEndGameFields(type, record);
  addToStream(_mainStream, record);
}

void CallsMap::addToStream(Stream& stream, Value record) {
  if (!SetupMap::SEND_STATS || stream.initEndpoint.empty()) return;
  record.set("experiment_id", AWS_EXPERIMENT_ID);
  if (Context::isMobile()) record.set("isGuest", !Context::isFBConnected());
  core::StorageManager& storage = Context::storageManager();
  Value user = storage.userData(), queue = user[stream.queue];
  if (!queue.isList()) user.set(stream.queue, queue = Value::list());
  queue.push(record);
  storage.flushData();
}

void CallsMap::sendStream(Stream& stream) {
  if (!stream.isOn || stream.initEndpoint.empty()) return;
  core::StorageManager& storage = Context::storageManager();
  Value records = storage.userData()[stream.queue];
  if (records.isNone()) return;
  storage.userData().erase(stream.queue);
  storage.flushData();
  std::string data = writeJson(records);
  const UserModel& user = Context::userModel();
  if (stream.auth.isMap() && IS_BROWSER_AWS_COMPAT && machine().page)
    machine().page->call("postToAWSKinesis", {stream.auth["AccessKeyId"], stream.auth["SecretAccessKey"],
                                              stream.auth["SessionToken"], data, stream.name});
  else if (!stream.relayEndpoint.empty())
    ScriptCaller::call(stream.relayEndpoint, {},
                       {*this, [&stream] { log(Level::warning, "stats", stream.error); }},
                       Value::map({{"userId", user.userId()},
                                   {"token", user.token()},
                                   {"hash", signStream()},
                                   {"streamName", stream.name},
                                   {"data", data}}));
}

// New credentials are asked for two hours before the old ones expire.
void CallsMap::initStream(Stream& stream) {
  stream.auth = {};
  machine().clock.cancel(stream.renewal);
  if (!stream.isOn || stream.initEndpoint.empty() || !IS_BROWSER_AWS_COMPAT) return;
  stream.auth = Context::storageManager().userData()[stream.credentials];
  double left =
      ObjectUtil::toNumber(stream.auth["Expiration"]) - 7200 - double(machine().clock.sinceEpoch()) / 1000;
  if (left > 0)
    stream.renewal = machine().clock.after(left, {*this, [this, &stream] { requestCredentials(stream); }});
  else
    requestCredentials(stream);
}

void CallsMap::requestCredentials(Stream& stream) {
  const UserModel& user = Context::userModel();
  auto onReply = [&stream](std::string_view reply) {
    auto auth = parseJson(reply);
    if (!auth || !auth->isMap()) return;
    stream.auth = *auth;
    core::StorageManager& storage = Context::storageManager();
    storage.userData().set(stream.credentials, *auth);
    storage.flushData();
  };
  ScriptCaller::call(
      stream.initEndpoint, {*this, onReply},
      {*this, [&stream] { log(Level::warning, "stats", stream.error); }},
      Value::map({{"userId", user.userId()}, {"token", user.token()}, {"hash", signStream()}}));
}

void CallsMap::prepareToSendTournamentStat(std::string_view endType) {
  if (endType != GameModel::END_SUCCESS) return;
  const UserModel& user = Context::userModel();
  for (const char* type : {"daily_top_mq", "global_top_mq"})
    addToStream(_leaderboardStream, Value::map({{"total_wins", Context::profileModel().winsAmount()},
                                                {"wins", 1},
                                                {"coins_balance", user.coins()},
                                                {"userName", user.username()},
                                                {"country", user.user() ? user.user()->country : ""},
                                                {"photo", user.photoPath()},
                                                {"userId", user.userId()},
                                                {"coins", 0},
                                                {"type", type}}));
  sendStream(_leaderboardStream);
}

std::string_view CallsMap::starsAchieved(int stars) {
  constexpr std::string_view names[] = {"", "one_star", "two_stars", "three_stars"};
  return stars >= 0 && stars <= 3 ? names[stars] : "";
}

void CallsMap::funnel(const std::string& event) {
  if (_funnel.insert(event).second && !FUNNEL_ENDPOINT.empty())
    ScriptCaller::call(FUNNEL_ENDPOINT + "/" + event + "/" + SetupMap::GAME_NAME);
}

void CallsMap::funnelT(const std::string& event) {
  if (_funnelT.insert(event).second && !TOURNEY_FUNNEL_ENDPOINT.empty())
    ScriptCaller::call(TOURNEY_FUNNEL_ENDPOINT + "/" + event + "/" + SetupMap::GAME_NAME_FOR_FUNNEL);
}

}  // namespace game
