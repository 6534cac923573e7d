#include "server/Player.h"

#include <algorithm>
#include <array>
#include <tuple>
#include <utility>

#include "model/vos/LevelNumbers.h"
#include "platform/base/Json.h"

using platform::Value;

namespace game {
namespace {

constexpr int tolerance = 10;   // seconds by which the phone's clock may differ
constexpr int mostSteps = 100;  // levels of a generated set
constexpr int mostWins = 20;    // tournaments that count on one day: nobody has time for more

int64_t left(int64_t end, int64_t now) { return std::max<int64_t>(0, end - now); }

}  // namespace

void take(const Value& from, Player::Step& step) {
  step = {from[0].whole(), from[1].whole(), from[2].whole(), from[3].whole()};
}

Value give(const std::vector<Player::Step>& steps) {
  Value list = Value::list();
  for (const Player::Step& step : steps)
    list.push(Value::list({step.number, step.wins, step.fails, step.close}));
  return list;
}

void alter(int& own, int64_t amount) { own = int(std::clamp<int64_t>(own + amount, 0, Player::MOST)); }

void Player::Lives::grow(int64_t now, int lifeTime) {
  growsSince = std::min(growsSince, now);  // the clock may have been ahead
  int64_t grown = held < slots ? (now - growsSince) / lifeTime : 0;
  held = int(std::min<int64_t>(slots, held + grown));
  growsSince = held < slots ? growsSince + grown * lifeTime : now;
}

void Player::Lives::add(int64_t now, int lifeTime) {
  if (held >= slots) return;
  ++held;
  if (now - growsSince >= lifeTime - tolerance) growsSince += lifeTime;
}

void Player::Lives::remove(int64_t now, int lifeTime) {
  if (unlimitedUntil > now) return;
  if (held == 0 || held >= slots) grow(now, lifeTime);
  held = std::max(0, held - 1);
}

Value Player::Lives::told(int64_t now, int lifeTime) {
  grow(now, lifeTime);
  double part = held < slots ? double(now - growsSince) / lifeTime : 0;
  return Value::map({{"lives", held + std::clamp(part, 0.0, 0.999)},
                     {"lifeSlots", slots},
                     {"freeLives", left(unlimitedUntil, now)}});
}

void Player::Tournaments::end(bool isWin, int64_t today) {
  if (!isWin) {
    ++losses;
    return;
  }
  if (std::exchange(lastWinDay, today) != today) winsThatDay = 0;
  if (winsThatDay == mostWins) return;
  ++wins, ++winsThatDay;
}

void Player::Loop::begin(int newSeed) {
  level = 1;
  seed = newSeed;
  history.clear();
}

Player::Step& Player::Loop::step(int number) {
  number = std::clamp(number, 1, mostSteps);
  while (int(history.size()) < number) history.push_back({int(history.size()) + 1});
  return history[size_t(number) - 1];
}

void Player::fields(Fields& f) {
  f("id", id), f("username", username), f("photoPath", photoPath), f("country", country), f("locale", locale);
  f("isGuest", isGuest), f("isBuyer", isBuyer), f("page", page), f("mergedInto", mergedInto);
  f("points", points), f("xpLevel", xpLevel), f("coins", coins), f("cash", cash);
  f("levels", levels), f("helpers", helpers), f("ratings", ratings), f("lifeSentTo", lifeSentTo);
  f("trophies", trophies), f("lives", lives), f("daily", daily), f("tournaments", tournaments);
  f("sale", sale), f("loop", loop);
}

Player Player::read(const std::string& record) {
  Player player;
  if (auto data = platform::parseJson(record)) Fields::fill(player, *data);
  return player;
}

std::string Player::record() const { return platform::writeJson(Fields::write(*this)); }

Player::Helper& Player::helper(const std::string& name) {
  auto found = std::ranges::find(helpers, name, &Helper::name);
  return found != helpers.end() ? *found : helpers.emplace_back(Helper{name});
}

int Player::maxCompletedLevel() const {
  int completed = 0;
  for (const auto& [number, result] : levels)
    if (number < QLEVELS_BEGIN && result.stars > 0) completed = number;
  return completed;
}

// Of each result the better one counts; coins, boosters and lives go over. Guest and member have both got 100
// coins at their beginning: the guest's are taken off again, also when he has spent them.
void Player::takeOver(Player& guest, int64_t now, int mostSlots) {
  int gained = std::exchange(guest.coins, 0);
  if (guest.mergedInto.empty()) gained -= FIRST_COINS;
  guest.mergedInto = id;
  alter(coins, levels.empty() ? gained : std::max(0, gained));
  if (levels.empty()) {  // a new account goes on where the guest was
    locale = guest.locale, daily = guest.daily, tournaments = guest.tournaments;
    ratings = guest.ratings, trophies = guest.trophies;
  }
  for (const auto& [number, result] : guest.levels) {
    Result& own = levels[number];
    own.score = std::max(own.score, result.score);
    own.stars = std::max(own.stars, result.stars);
    own.fails = std::max(own.fails, result.fails);
    own.close = std::max(own.close, result.close);
  }
  points = std::max(points, guest.points);
  xpLevel = std::max(xpLevel, guest.xpLevel);
  alter(cash, std::exchange(guest.cash, 0));
  for (Helper& helper : guest.helpers)
    alter(this->helper(helper.name).amount, std::exchange(helper.amount, 0));
  int first = Lives().slots, bought = std::exchange(guest.lives.slots, first) - first;
  int more = std::max(0, std::min(bought, mostSlots - lives.slots));
  lives.slots += more, lives.held += more;
  lives.unlimitedUntil =
      std::max(lives.unlimitedUntil, now) + left(std::exchange(guest.lives.unlimitedUntil, 0), now);
  if (guest.sale.end > sale.end) sale = guest.sale;
  if (guest.loop.completedSets > loop.completedSets || loop.seed == 0) loop = guest.loop;
  isBuyer = isBuyer || guest.isBuyer;
}

// As lists side by side: the first one holds the levels' numbers.
void Player::writeResults(Value& data, bool isOwn) const {
  constexpr const char* map[] = {"levelNums", "highScores", "levelStars", "levelFails", "closeAttempts"};
  constexpr const char* quests[] = {"qlevelNums", "quests", "qlevelStars", "qlevelFails", "qlevelClose"};
  auto firstQuest = levels.lower_bound(QLEVELS_BEGIN);
  for (auto [names, begin, end] :
       {std::tuple(map, levels.begin(), firstQuest), {quests, firstQuest, levels.end()}})
    for (size_t i = 0; i < (isOwn ? 5 : 3); ++i) {
      std::vector<int> column;
      for (auto at = begin; at != end; ++at) {
        const auto& [score, stars, fails, close] = at->second;
        column.push_back(std::array{at->first, score, stars, fails, close}[i]);
      }
      data.set(names[i], platform::give(column));
    }
}

Value Player::userData(int64_t now) const {
  Value data = Value::map({{"userId", id},
                           {"username", username},
                           {"photoPath", photoPath},
                           {"country", country},
                           {"points", points},
                           {"xpLevel", xpLevel},
                           {"coins", coins},
                           {"cash", cash},
                           {"value", 0},
                           {"chests", Value::list()},
                           {"ratings", ratings},
                           {"currentTime", now}});
  writeResults(data, true);
  return data;
}

Value Player::friendData() const {
  Value data =
      Value::map({{"userId", id}, {"username", username}, {"photoPath", photoPath}, {"xpLevel", xpLevel}});
  writeResults(data, false);
  return data;
}

Value Player::profile(int64_t now) const {
  Value running = Value::map();
  if (sale.end > now) running = Value::map({{"saleId", sale.id}, {"cooldown", sale.end - now}});
  return Value::map({{"trophies", platform::give(trophies)},
                     {"adsCooldown", 0},
                     {"tournamentCooldown", left(tournaments.nextStart, now)},
                     {"tournamentStatus", tournaments.nextStart > now},
                     {"tournamentWins", tournaments.wins},
                     {"tournamentLosses", tournaments.losses},
                     {"tournamentAttempts", tournaments.attempts},
                     {"specialSale", running}});
}

Value Player::helpersData(int64_t now) const {
  Value list = Value::list();
  for (const Helper& helper : helpers)
    list.push(Value::map(
        {{"name", helper.name}, {"amount", helper.amount}, {"cooldown", left(helper.nextGift, now)}}));
  return list;
}

}  // namespace game
