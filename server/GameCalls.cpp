#include "server/GameCalls.h"

#include <algorithm>
#include <map>
#include <random>
#include <utility>

#include "ads/AdvertBoosters.h"
#include "platform/base/Log.h"
#include "server/Leaderboard.h"

using platform::Error;
using platform::Result;
using platform::Value;

namespace game {
namespace {

constexpr int64_t day = 86400, hour = 3600;
constexpr size_t mostCalls = 1000;              // at once; the game sends no more
constexpr int64_t loopTimeForLevel = 8 * hour;  // that a generated set lasts

// Where adverts are offered, and the coins that each brings. Some bring a booster instead
// (ads/AdvertBoosters.h). Other rewards, such as a life, the game tells by calls of their own.
struct Advert {
  const char *name, *position;
  int cap, duration, minLevel, coins;
};
constexpr Advert adverts[] = {
    {"returnToMap", "interstitial", 5, 600, 20, 0}, {"outOfMoves", "rewarded", 5, 120, 10, 0},
    {"addGems", "rewarded", 3, 600, 5, 20},         {"buyLivesPanel", "rewarded", 5, 600, 5, 0},
    {"addRowColumn", "rewarded", 3, 600, 20, 0},    {"addWrap", "rewarded", 3, 600, 33, 0},
    {"addExtraMoves", "rewarded", 3, 600, 14, 0}};

int whole(const Value& value, int least, int most) {
  int number = 0;
  platform::take(value, number);
  return std::clamp(number, least, most);
}

int random(int from, int to) {
  static std::mt19937 generator{std::random_device()()};
  return std::uniform_int_distribution(from, to)(generator);
}

int lifeTime(const GameCalls& calls) {
  return std::max(1, calls.tables["CONFIG"]["FREE_LIFE_TIME"].whole(1200));
}

const Value& rowOf(const Value& table, const Value& name) {
  static const Value none;
  for (const Value& row : table.items())
    if (row[0] == name) return row;
  return none;
}

void gainExperience(const GameCalls& calls, Player& player, int score) {
  const Value& ranks = calls.tables["EXPERIENCE_LEVELS"];
  alter(player.points, score / 10);
  int reached = 1;
  while (ranks[reached].isList() && player.points >= ranks[reached][0].whole()) ++reached;
  if (reached > player.xpLevel) {
    alter(player.cash, ranks[reached][1].whole());
    alter(player.coins, ranks[reached][2].whole());
    player.lives.held = std::max(player.lives.held, player.lives.slots);
  }
  player.xpLevel = reached;
}

Result<Value> saveResult(GameCalls& calls, Player& player, const Value& arguments) {
  int level = whole(arguments[0], 0, INT32_MAX), score = whole(arguments[1], 0, Player::MOST),
      stars = whole(arguments[2], 0, 3);
  if (!calls.tables["LEVELS"].has(std::to_string(level))) return Error{"there is no such level"};
  Player::Result& result = player.levels[level];
  if (stars > result.stars) {
    alter(player.coins, calls.tables["CONFIG"]["STARS_PRIZE"][stars - result.stars - 1].whole());
    result.stars = stars;
  }
  result.score = std::max(result.score, score);
  if (arguments[3].isNumber()) result.fails = whole(arguments[3], 0, Player::MOST);
  if (arguments[4].isNumber()) result.close = whole(arguments[4], 0, Player::MOST);
  gainExperience(calls, player, score);
  return Value(true);
}

// Nothing is charged: a player gets the pack that he asks for.
void grantLives(const GameCalls& calls, Player::Lives& lives, std::string_view package) {
  int most = calls.tables["CONFIG"]["MAX_LIVES_SLOTS"].whole(lives.slots);
  if (package == "slot" && lives.slots < most) ++lives.slots, ++lives.held;
  if (package == "refill") lives.held = lives.slots;
  int64_t time = package == "day" ? day : package == "week" ? 7 * day : 0;
  if (time) lives.unlimitedUntil = std::max(lives.unlimitedUntil, calls.now) + time;
}

Result<Value> purchaseProduct(GameCalls& calls, Player& player, const Value& arguments) {
  for (const char* group : {"coins", "cash", "lives", "special_offers", "special_sale"})
    for (const Value& product : calls.tables["PRODUCTS"][group].items()) {
      if (product["id"] != arguments[0]) continue;
      std::string_view type = group;
      if (type == "lives") grantLives(calls, player.lives, product["award"].text());
      if (type.starts_with("special")) grantLives(calls, player.lives, "day");
      if (type != "lives") alter(type == "cash" ? player.cash : player.coins, product["award"].whole());
      player.isBuyer = true;
      return Value(true);
    }
  return Error{"there is no such product"};
}

Result<Value> addHelpers(GameCalls& calls, Player& player, const Value& name, int amount) {
  const Value& row = rowOf(calls.tables["HELPERS"], name);
  if (row.isNone()) return Error{"there is no such booster"};
  alter(player.helper(name.text()).amount, amount);
  return Value(true);
}

int cooldownOf(const GameCalls& calls, const Value& helper) {
  return rowOf(calls.tables["HELPERS"], helper)[6]["coolDown"].whole();
}

Result<Value> addHelper(GameCalls& calls, Player& player, const Value& arguments) {
  auto added = addHelpers(calls, player, arguments[0], 1);
  int cooldown = cooldownOf(calls, arguments[0]);
  if (added && cooldown > 0) player.helper(arguments[0].text()).nextGift = calls.made + cooldown;
  return added;
}

int64_t cooldownOfLives(const GameCalls& calls) {
  return calls.tables["CONFIG"]["SEND_LIFE_COOLDOWN"].whole() * hour;
}

void sendLives(GameCalls& calls, Player& player, const Value& arguments) {
  int64_t cooldown = cooldownOfLives(calls);
  if (!calls.receivers) calls.receivers = calls.accounts.friends().receivers(player);
  for (const Value& id : arguments[0].items()) {
    const std::string& receiver = id.text();
    if (!calls.receivers->contains(receiver)) continue;
    if (player.lifeSentTo[receiver].number(0) > double(calls.made)) continue;
    player.lifeSentTo.set(receiver, calls.made + cooldown);
    calls.accounts.give(player, receiver, "life");
  }
}

int friendsBonus(GameCalls& calls, const Player& player) {
  const Value& bonus = calls.tables["DAILY_BONUS"];
  return std::min(bonus["friendBonus"].whole() * calls.accounts.friends().count(player, calls.origin),
                  bonus["maxFriendsBonus"].whole());
}

// Each day on which the player does something counts, also when the server hears of it later. His page may be
// open since yesterday.
void countDay(const GameCalls& calls, Player::Daily& daily) {
  int64_t today = calls.made / day;
  if (today < daily.lastDay && daily.lastDay <= calls.now / day) return;
  if (daily.lastDay != today) daily.returnDays = daily.lastDay == today - 1 ? daily.returnDays + 1 : 1;
  daily.lastDay = today;
  // A player who comes on more days than the table has gets the last day's bonus each day.
  int days = int(calls.tables["DAILY_BONUS"]["returnDays"].size());
  daily.returnDays = std::clamp(daily.returnDays, 1, std::max(1, days));
}

// One free spin a day, and more for coins. With each comes what coming back and friends bring. A day's first
// one is free also when the game offers to pay: by its clock it may still be yesterday. Who asks for a free
// one again hears what it has brought: the answer was lost, or the player has spun in another page.
Result<Value> spin(GameCalls& calls, Player& player, const Value& arguments) {
  const Value& bonus = calls.tables["DAILY_BONUS"];
  int cost = bonus["spinCost"].whole();
  int64_t today = calls.now / day;
  bool isFree = std::exchange(player.daily.lastFreeSpin, today) != today;
  if (!isFree) {
    if (!arguments[0].boolean()) return Value(std::to_string(player.daily.freePrize));
    if (cost <= 0 || player.coins < cost) return Value::map({{"coins", player.coins}});  // his page is behind
    alter(player.coins, -cost);
  }
  // The table begins with the largest prize; each is twice as likely as the one before it.
  int last = int(bonus["payTable"].size()) - 1, row = last;
  while (row > 0 && random(0, 1)) --row;
  int prize = bonus["payTable"][row]["prize"].whole();
  if (isFree) player.daily.freePrize = prize;
  alter(player.coins,
        prize + bonus["returnDays"][player.daily.returnDays - 1].whole() + friendsBonus(calls, player));
  return Value(std::to_string(prize));
}

Result<Value> awardActiveTimeBonus(GameCalls& calls, Player& player, const Value&) {
  const Value& config = calls.tables["CONFIG"];
  if (calls.now - player.daily.lastTimeBonus < config["ACTIVE_TIME_DURATION"].whole()) return Value(false);
  player.daily.lastTimeBonus = calls.now;
  alter(player.coins, config["ACTIVE_TIME_AWARD"].whole());
  return Value(true);
}

Result<Value> rateGame(GameCalls& calls, Player& player, const Value& arguments) {
  constexpr std::string_view platforms[] = {"iOS", "Android", "OtherOS", "FB"};
  const std::string& platform = arguments[0].text();
  if (std::ranges::find(platforms, platform) == std::end(platforms)) return Error{"an unknown platform"};
  if (player.ratings.has(platform)) return Value(false);
  player.ratings.set(platform, true);
  alter(player.coins, calls.tables["CONFIG"]["RATE_PANEL_BONUS"].whole());
  return Value(true);
}

// On a second device the set may still look new: the player goes on with it.
void startEndGame(GameCalls&, Player& player, const Value& arguments) {
  if (player.loop.isActive && player.loop.level > 1) return;
  player.loop.begin(whole(arguments[0], INT32_MIN, INT32_MAX));
  player.loop.isActive = true;
}

// Gives what the next level of a generated set brings, and tells whether it is the last one. The game says
// both, too, but the tables count. Who was further than they go when they became shorter gets the last gift
// at his next step.
bool grantStep(GameCalls& calls, Player& player) {
  int set = player.loop.completedSets + 1;
  for (const Value& info : calls.tables["END_GAME"]["info"].items()) {
    if (set < info["range"][0].whole() || set > info["range"][1].whole()) continue;
    alter(player.coins, info["winCoinReward"].whole());
    int last = info["numLevels"].whole(), step = std::min(player.loop.level, last);
    for (int i = 0; i < int(info["rewardLevels"].size()); ++i) {
      if (info["rewardLevels"][i].whole() != step) continue;
      const Value& gift = info["rewards"][i];
      alter(player.coins, whole(gift["coins"], 0, Player::MOST));
      for (const Value& helper : gift["helpers"].items())
        addHelpers(calls, player, helper["helper"], whole(helper["amount"], 0, 1000));
      if (int seconds = whole(gift["lives"], 0, int(7 * day)))
        player.lives.unlimitedUntil = std::max(player.lives.unlimitedUntil, calls.made) + seconds;
    }
    return step == last;
  }
  return false;
}

// Each win is the next step, whatever number the game tells: on another device he may have come further.
void completeEndGame(GameCalls& calls, Player& player, const Value&) {
  Player::Loop& loop = player.loop;
  bool isLast = grantStep(calls, player);
  loop.step(loop.level++).wins = 1;
  if (!isLast) return;
  ++loop.completedSets;
  loop.begin(random(100000, 999999));
  if (std::exchange(loop.expire, 0)) loop.isActive = false;
}

void failEndGame(GameCalls&, Player& player, const Value& arguments) {
  Player::Step& step = player.loop.step(whole(arguments[0], 1, 1000));
  ++step.fails;
  if (arguments[1].boolean()) ++step.close;
}

Result<Value> setEndGameExpire(GameCalls& calls, Player& player, const Value& arguments) {
  player.loop.expire = calls.now + whole(arguments[0], 1, 1000) * loopTimeForLevel;
  return Value(player.loop.expire);
}

void setPlacement(GameCalls& calls, Player& player, const Value& arguments) {
  for (const Advert& advert : adverts)
    if (arguments[0] == advert.name) alter(player.coins, advert.coins);
  for (const auto& [advert, booster] : ADVERT_BOOSTERS)
    if (arguments[0] == advert) addHelpers(calls, player, booster, 1);
}

// Once a day is over, its best winners get coins.
void payPlace(GameCalls& calls, Player& player) {
  Player::Tournaments& duels = player.tournaments;
  int64_t won = duels.lastWinDay;
  if (won >= calls.now / day || std::exchange(duels.lastPaidDay, won) == won) return;
  int place = Leaderboard(calls.accounts.database(), calls.now).placeOf(player, won);
  for (const Value& row : calls.tables["CONFIG"]["TLCOINS"].items())
    if (row[0].whole() <= place && place <= row[1].whole()) return alter(player.coins, row[2].whole());
}

Value placements() {
  Value list = Value::list();
  for (const Advert& advert : adverts)
    list.push(Value::map({{"name", advert.name},
                          {"position", advert.position},
                          {"adshow", true},
                          {"cap", advert.cap},
                          {"duration", advert.duration},
                          {"minLevel", advert.minLevel},
                          {"awards", Value::map({{"coins", advert.coins}})}}));
  return list;
}

Value tellFriends(const GameCalls& calls, const Player& player) {
  Value list = Value::list();
  for (Player& each : calls.accounts.friends().of(player, calls.origin)) {
    each.photoPath = calls.photoOf(each.id);
    Value told = each.friendData();
    told.set("sendLifeCooldown", std::max(0.0, player.lifeSentTo[each.id].number(0) - double(calls.now)));
    list.push(told);
  }
  return list;
}

Result<Value> initGame(GameCalls& calls, Player& player, const Value&) {
  payPlace(calls, player);
  Value userData = player.userData(calls.now);
  userData.set("photoPath", player.isGuest ? player.photoPath : calls.photoOf(player.id));
  userData.set("ads_profile", Value::map({{"placements", placements()}}));
  return Value::map({{"userData", userData},
                     {"friends", tellFriends(calls, player)},
                     {"helpers", player.helpersData(calls.now)},
                     {"lives", player.lives.told(calls.now, lifeTime(calls))},
                     {"dailyBonus", Value::map({{"freeSpin", player.daily.lastFreeSpin != calls.now / day},
                                                {"returnDays", player.daily.returnDays}})},
                     {"profile", player.profile(calls.now)},
                     {"endGame", platform::Fields::write(player.loop)},
                     {"ads", Value::map({{"switch", true}})}});
}

void awardTrophy(GameCalls&, Player& player, const Value& arguments) {
  int trophy = whole(arguments[0], 0, 1000);
  if (std::ranges::find(player.trophies, trophy) == player.trophies.end()) player.trophies.push_back(trophy);
}

void beginWaitingTournament(GameCalls& calls, Player& player, const Value&) {
  player.tournaments.nextStart = calls.made + calls.tables["CONFIG"]["TOURNAMENT_PARAMS"]["cooldown"].whole();
}

void endTournament(GameCalls& calls, Player& player, const Value& arguments) {
  payPlace(calls, player);
  player.tournaments.end(arguments[0].boolean(), calls.now / day);
}

void enableSpecialSale(GameCalls& calls, Player& player, const Value& arguments) {
  int time = calls.tables["CONFIG"]["SPECIAL_SALE_COOLDOWN"].whole();
  player.sale = {arguments[0].text().substr(0, 100), calls.now + time};
}

void setEndGameActive(GameCalls&, Player& player, const Value& arguments) {
  player.loop.isActive = arguments[0].boolean();
  if (!player.loop.isActive) player.loop.expire = 0;
}

Result<Value> getLives(GameCalls& calls, Player& player, const Value&) {
  return player.lives.told(calls.now, lifeTime(calls));
}

// What has waited on the device, in its order. A call that makes no sense mustn't hold up the others.
Result<Value> processCalls(GameCalls& calls, Player& player, const Value& arguments) {
  if (arguments[0].size() > mostCalls) return Error{"too many calls at once"};
  std::string refusal;
  for (const Value& call : arguments[0].items()) {
    if (call["id"].isText() && !calls.accounts.isNewCall(player, call["id"].text())) continue;
    std::string name = call["service"].text() + "." + call["method"].text();
    if (name == "CallsService.processCalls" || name == "InitService.initGame") continue;  // no changes
    calls.made = calls.now - whole(call["waited"], 0, 30 * int(day));  // he may have had no network
    auto done = calls.call(name, player, call["params"]);
    if (!done) refusal = done.error();
  }
  calls.accounts.forgetOldRuns(player);
  static Seldom refusals;
  if (!refusal.empty() && refusals.isDue("refused"))
    platform::log(platform::Level::warning, "server", "a queued call was refused: " + refusal);
  return Value::map({{"status", "ok"}});
}

// Calls that have an answer, or that may be refused.
using Question = Result<Value> (*)(GameCalls&, Player&, const Value& arguments);
const std::map<std::string_view, Question> questions = {
    {"InitService.initGame", initGame},
    {"CallsService.processCalls", processCalls},
    {"UserService.saveUserData", saveResult},
    {"UserService.saveQuestData", saveResult},
    {"UserService.purchaseProduct", purchaseProduct},
    {"UserService.rateGame", rateGame},
    {"UserService.awardActiveTimeBonus", awardActiveTimeBonus},
    {"LivesService.getLives", getLives},
    {"HelpersService.addHelper", addHelper},
    {"HelpersService.addHelpers",
     [](auto& calls, auto& player, auto& given) {
       return addHelpers(calls, player, given[0], whole(given[1], 0, 1000));
     }},
    {"HelpersService.removeHelper",
     [](auto& calls, auto& player, auto& used) { return addHelpers(calls, player, used[0], -1); }},
    {"DailyBonusService.spin", spin},
    {"EndGameService.setEndGameExpire", setEndGameExpire},
};

// All others: they only tell what has happened.
using Change = void (*)(GameCalls&, Player&, const Value& arguments);
const std::map<std::string_view, Change> changes = {
    {"UserService.removeCoins",
     [](auto&, auto& player, auto& paid) { alter(player.coins, -whole(paid[0], 0, Player::MOST)); }},
    {"UserService.removeCash",
     [](auto&, auto& player, auto& paid) { alter(player.cash, -whole(paid[0], 0, Player::MOST)); }},
    {"LivesService.removeLife",
     [](auto& calls, auto& player, auto&) { player.lives.remove(calls.made, lifeTime(calls)); }},
    {"LivesService.addLife",
     [](auto& calls, auto& player, auto&) { player.lives.add(calls.made, lifeTime(calls)); }},
    {"FriendsService.sendLives", sendLives},
    {"ProfileService.awardTrophy", awardTrophy},
    {"ProfileService.resetTournament", [](auto&, auto& player, auto&) { player.tournaments.nextStart = 0; }},
    {"ProfileService.recordTournamentAttempt",
     [](auto&, auto& player, auto&) { ++player.tournaments.attempts; }},
    {"ProfileService.beginWaitingTournament", beginWaitingTournament},
    {"ProfileService.tournamentResults", endTournament},
    {"ProfileService.enableSpecialSale", enableSpecialSale},
    {"ProfileService.disableSpecialSale", [](auto&, auto& player, auto&) { player.sale = {}; }},
    {"EndGameService.startEndGame", startEndGame},
    {"EndGameService.completeEndGame", completeEndGame},
    {"EndGameService.failEndGame", failEndGame},
    {"EndGameService.removeEndGameExpire", [](auto&, auto& player, auto&) { player.loop.expire = 0; }},
    {"EndGameService.setEndGameActive", setEndGameActive},
    {"AdsService.setPlacement", setPlacement},
};

}  // namespace

Result<Value> GameCalls::call(std::string_view name, Player& player, const Value& arguments) {
  if (name != "CallsService.processCalls") countDay(*this, player.daily);  // but each call in it
  if (auto change = changes.find(name); change != changes.end()) {
    change->second(*this, player, arguments);
    return Value(true);
  }
  auto question = questions.find(name);
  if (question == questions.end()) return Error{"nothing answers to " + std::string(name.substr(0, 100))};
  auto answer = question->second(*this, player, arguments);
  return answer ? answer : Error{std::string(name) + ": " + answer.error()};
}

}  // namespace game
