#include "server/Leaderboard.h"

#include <algorithm>
#include <climits>
#include <optional>

#include "server/Residents.h"

using platform::Value;

namespace game {
namespace {

constexpr size_t best = 50, beside = 4;  // places
constexpr int mostCounted = 5000;        // who comes later has the place after these

struct Winner {
  std::string id, name, photo, country;
  int wins = 0;
};

// By wins; who has as many as another stands in the order of the ids.
bool isAhead(const Winner& one, const Winner& other) {
  return one.wins != other.wins ? one.wins > other.wins : one.id < other.id;
}

// Members and residents with a win: of one day, or ever with the day 0; of one country, or of the world
// without one.
class Ranks {
 public:
  Ranks(Database& database, int64_t ofDay, std::string ofCountry)
      : _database(database),
        _day(ofDay),
        _country(std::move(ofCountry)),
        _wins(_day ? "winsThatDay" : "wins") {
    _winners = " FROM ranks WHERE " + _wins + " > 0";
    if (_day) _winners += " AND day = ?1";
    if (!_country.empty()) _winners += " AND country = ?2";
    _ahead = " AND " + _wins + " >= ?3 AND (" + _wins + " > ?3 OR id < ?4)";
    _behind = " AND " + _wins + " <= ?3 AND (" + _wins + " < ?3 OR id > ?4)";
  }

  std::optional<Winner> find(const std::string& id) const {
    auto found = select(" AND id = ?4", {.id = id}, 1);
    return found.empty() ? std::nullopt : std::optional(found[0]);
  }
  std::vector<Winner> behind(const Winner& winner, size_t most) const {
    auto found = select(_behind + " ORDER BY " + _wins + " DESC, id", winner, most);
    auto all = merged(std::move(found), [&](const Winner& each) { return isAhead(winner, each); });
    all.resize(std::min(most, all.size()));
    return all;
  }
  std::vector<Winner> ahead(const Winner& winner, size_t most) const {
    auto found = select(_ahead + " ORDER BY " + _wins + ", id DESC", winner, most);
    auto all = merged(std::move(found), [&](const Winner& each) { return isAhead(each, winner); });
    all.erase(all.begin(), all.end() - ptrdiff_t(std::min(most, all.size())));
    return all;
  }
  size_t countAhead(const Winner& winner) const {
    auto rows = run("SELECT count(*) FROM (SELECT 1" + _winners + _ahead + " LIMIT ?5)", winner, mostCounted);
    auto others = merged({}, [&](const Winner& each) { return isAhead(each, winner); });
    return others.size() + (rows.empty() ? 0 : size_t(rows[0][0].whole()));
  }

 private:
  std::vector<Database::Row> run(const std::string& text, const Winner& winner, size_t most) const {
    return _database.run(text.c_str(), {_day, _country, winner.wins, winner.id, most});
  }
  std::vector<Winner> select(const std::string& which, const Winner& winner, size_t most) const {
    std::vector<Winner> found;
    for (const auto& row :
         run("SELECT id, name, photo, country, " + _wins + _winners + which + " LIMIT ?5", winner, most))
      found.push_back({row[0].text(), row[1].text(), row[2].text(), row[3].text(), row[4].whole()});
    return found;
  }
  // With those of the residents that belong there, too. They win up to three a day.
  template <class Condition>
  std::vector<Winner> merged(std::vector<Winner> all, Condition belongs) const {
    for (const Resident& each : residents) {
      Winner winner{each.id, each.name, "", each.country, _day ? int((each.wins + _day) % 4) : each.wins};
      if (winner.wins && (_country.empty() || _country == winner.country) && belongs(winner))
        all.push_back(std::move(winner));
    }
    std::ranges::sort(all, isAhead);
    return all;
  }

  Database& _database;
  int64_t _day;
  std::string _country, _wins, _winners, _ahead, _behind;
};

}  // namespace

void Leaderboard::prepare(Database& database) {
  for (const char* statement :
       {"CREATE TABLE IF NOT EXISTS ranks (id TEXT PRIMARY KEY, name TEXT, photo TEXT, country TEXT, "
        "wins INTEGER, day INTEGER, winsThatDay INTEGER)",
        "CREATE INDEX IF NOT EXISTS ranksEver ON ranks (wins DESC, id)",
        "CREATE INDEX IF NOT EXISTS ranksOfCountry ON ranks (country, wins DESC, id)",
        "CREATE INDEX IF NOT EXISTS ranksOfDay ON ranks (day, winsThatDay DESC, id)",
        "CREATE INDEX IF NOT EXISTS ranksOfDayAndCountry ON ranks (day, country, winsThatDay DESC, id)"})
    database.run(statement);
  // An earlier version has been at work here: it reads the players' records instead, by indexes of its own.
  if (database.run("SELECT 1 FROM sqlite_master WHERE name = 'winners'").empty()) return;
  for (const char* statement :
       {"INSERT OR REPLACE INTO ranks SELECT id, json_extract(record, '$.username'), "
        "json_extract(record, '$.photoPath'), json_extract(record, '$.country'), "
        "json_extract(record, '$.tournaments.wins') AS wins, json_extract(record, "
        "'$.tournaments.lastWinDay'), "
        "json_extract(record, '$.tournaments.winsThatDay') FROM players WHERE isGuest = 0 AND wins > 0",
        "DROP INDEX winners", "DROP INDEX winnersOfDays", "DROP INDEX winnersOfCountries",
        "DROP INDEX winnersOfDaysOfCountries"})
    database.run(statement);
}

// A day has room for some winners who began to play at one address. The others keep their old day, but what
// they have won counts.
void Leaderboard::update(Database& database, const Player& player) {
  constexpr int mostOfAddress = 25;
  const Player::Tournaments& duels = player.tournaments;
  if (player.isGuest || duels.wins == 0) return;
  database.run(
      "INSERT INTO ranks SELECT ?1, ?2, ?3, ?4, ?5, ?6, ?7 "
      "WHERE EXISTS (SELECT 1 FROM ranks WHERE id = ?1 AND day = ?6) "
      "OR (SELECT count(*) FROM (SELECT 1 FROM circles AS own JOIN circles AS other USING (address) "
      "JOIN ranks ON id = other.player WHERE own.player = ?1 AND day = ?6 LIMIT ?8)) < ?8 "
      "ON CONFLICT DO UPDATE SET wins = excluded.wins, day = excluded.day, winsThatDay = "
      "excluded.winsThatDay "
      "WHERE wins != excluded.wins OR day != excluded.day",
      {player.id, player.username, player.photoPath, player.country, duels.wins, duels.lastWinDay,
       duels.winsThatDay, mostOfAddress});
  database.run("UPDATE ranks SET wins = ?2 WHERE id = ?1 AND wins != ?2", {player.id, duels.wins});
}

int Leaderboard::placeOf(const std::string& player, int64_t day) const {
  Ranks ranks(_database, day, "");
  auto own = ranks.find(player);
  return own ? 1 + int(ranks.countAhead(*own)) : 0;
}

Value Leaderboard::answer(const Value& question) const {
  Ranks ranks(_database, question["period"] == "daily" ? _now / 86400 : 0,
              question["modifier"] == "country" ? question["country"].text() : "");
  auto own = ranks.find(question["uid"].text());
  Winner here = own.value_or(Winner{});
  size_t ahead = ranks.countAhead(here);
  auto told = [](const Winner& winner) {
    return Value::map({{"userId", winner.id},
                       {"userName", winner.name},
                       {"photo", winner.photo},
                       {"country", winner.country},
                       {"wins", winner.wins},
                       {"coins", 0}});
  };
  auto list = [&](const std::vector<Winner>& winners) {
    Value list = Value::list();
    for (const Winner& winner : winners) list.push(told(winner));
    return list;
  };
  // Who stands in the best list isn't told again.
  auto before = ranks.ahead(here, std::min(beside, ahead - std::min(ahead, best)));
  auto after = ranks.behind(here, beside);
  after.erase(after.begin(),
              after.begin() + ptrdiff_t(std::min(after.size(), best - std::min(ahead + 1, best))));
  return Value::map({{"leaderboard", list(ranks.behind({.wins = INT_MAX}, best))},
                     {"user_data", own ? told(*own) : Value(false)},
                     {"user_minus", list(before)},
                     {"user_plus", list(after)},
                     {"user_rank", own ? ahead : 0}});
}

}  // namespace game
