#include "server/Leaderboard.h"

#include <algorithm>
#include <climits>
#include <optional>

#include "server/Residents.h"

using platform::Value;

namespace game {
namespace {

constexpr size_t best = 50, beside = 4;  // places

struct Winner {
  std::string id, name, photo, country;
  int wins = 0;
};

// By wins; who has as many as another stands in the order of the ids.
bool isAhead(const Winner& one, const Winner& other) {
  return one.wins != other.wins ? one.wins > other.wins : one.id < other.id;
}

// Indexes and questions have to name these in the same words.
std::string field(const char* path) { return "json_extract(record, '$." + std::string(path) + "')"; }
const std::string country = field("country"), everWon = field("tournaments.wins"),
                  day = field("tournaments.lastWinDay"), wonThatDay = field("tournaments.winsThatDay");

std::string indexName(bool ofDays, bool ofCountries) {
  return std::string("winners") + (ofDays ? "OfDays" : "") + (ofCountries ? "OfCountries" : "");
}

// Members and residents with a win: of one day, or ever with the day 0; of one country, or of the world
// without one.
class Ranks {
 public:
  Ranks(Database& database, int64_t ofDay, std::string ofCountry)
      : _database(database), _day(ofDay), _country(std::move(ofCountry)), _wins(_day ? wonThatDay : everWon) {
    _winners = " WHERE isGuest = 0 AND " + _wins + " > 0";
    if (_day) _winners += " AND " + day + " = ?1";
    if (!_country.empty()) _winners += " AND " + country + " = ?2";
    _inOrder = " INDEXED BY " + indexName(_day, !_country.empty()) + _winners;
    _ahead = " AND " + _wins + " >= ?3 AND (" + _wins + " > ?3 OR id < ?4)";
    _behind = " AND " + _wins + " <= ?3 AND (" + _wins + " < ?3 OR id > ?4)";
  }

  std::optional<Winner> find(const std::string& id) const {
    auto found = select(_winners + " AND id = ?4", {.id = id}, 1);
    return found.empty() ? std::nullopt : std::optional(found[0]);
  }
  std::vector<Winner> behind(const Winner& winner, size_t most) const {
    auto found = select(_inOrder + _behind + " ORDER BY " + _wins + " DESC, id", winner, most);
    auto all = merged(std::move(found), [&](const Winner& each) { return isAhead(winner, each); });
    all.resize(std::min(most, all.size()));
    return all;
  }
  std::vector<Winner> ahead(const Winner& winner, size_t most) const {
    auto found = select(_inOrder + _ahead + " ORDER BY " + _wins + ", id DESC", winner, most);
    auto all = merged(std::move(found), [&](const Winner& each) { return isAhead(each, winner); });
    all.erase(all.begin(), all.end() - ptrdiff_t(std::min(most, all.size())));
    return all;
  }
  size_t countAhead(const Winner& winner) const {
    auto rows = run("SELECT count(*) FROM players" + _inOrder + _ahead, winner);
    auto others = merged({}, [&](const Winner& each) { return isAhead(each, winner); });
    return others.size() + (rows.empty() ? 0 : size_t(rows[0][0].whole()));
  }

 private:
  std::vector<Database::Row> run(const std::string& text, const Winner& winner, size_t most = 0) const {
    return _database.run(text.c_str(), {_day, _country, winner.wins, winner.id, most});
  }
  std::vector<Winner> select(const std::string& which, const Winner& winner, size_t most) const {
    std::string columns = field("username") + ", " + field("photoPath") + ", " + country + ", " + _wins;
    std::vector<Winner> found;
    for (const auto& row : run("SELECT id, " + columns + " FROM players" + which + " LIMIT ?5", winner, most))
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
  std::string _country, _wins, _winners, _inOrder, _ahead, _behind;
};

}  // namespace

void Leaderboard::prepare(Database& database) {
  for (bool ofDays : {false, true})
    for (bool ofCountries : {false, true})
      database.run(("CREATE INDEX IF NOT EXISTS " + indexName(ofDays, ofCountries) + " ON players (" +
                    (ofDays ? day + ", " : "") + (ofCountries ? country + ", " : "") +
                    (ofDays ? wonThatDay : everWon) + " DESC, id) WHERE isGuest = 0")
                       .c_str());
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
