#include "server/Leaderboard.h"

#include <algorithm>
#include <climits>
#include <optional>
#include <tuple>

#include "server/Residents.h"

using platform::Value;

namespace game {
namespace {

constexpr size_t best = 50, beside = 4;  // places that are told: the first ones, and the player's neighbours
constexpr int mostCounted = 3000;        // all places after this one are told as the next one
constexpr int mostOfAddress = 3;         // winners of a day, or ever

struct Winner {
  std::string id, name, photo, country;
  int wins = 0;
};

// More wins are ahead; of as many the later id.
bool isAhead(const Winner& one, const Winner& other) {
  return std::tie(one.wins, one.id) > std::tie(other.wins, other.id);
}

// The order of all members and residents who have won: on one day, or ever (day 0); in one country, or in the
// world (no country). `player` is always among them.
class Ranks {
 public:
  Ranks(Database& database, int64_t day, std::string country, const Player* player)
      : _database(database), _day(day), _country(std::move(country)) {
    if (!player || player->isGuest || (!_country.empty() && player->country != _country)) return;
    const Player::Tournaments& duels = player->tournaments;
    int wins = _day == 0 ? duels.wins : duels.lastWinDay == _day ? duels.winsThatDay : 0;
    if (wins > 0) _own = {player->id, player->username, player->photoPath, player->country, wins};
  }

  const std::optional<Winner>& own() const { return _own; }
  std::vector<Winner> behind(const Winner& winner, size_t most) const {
    auto all = withOthers(select("< (?3, ?4) ORDER BY wins DESC, id DESC", winner, most),
                          [&](const Winner& each) { return isAhead(winner, each); });
    all.resize(std::min(most, all.size()));
    return all;
  }
  std::vector<Winner> ahead(const Winner& winner, size_t most) const {
    auto all = withOthers(select("> (?3, ?4) ORDER BY wins, id", winner, most),
                          [&](const Winner& each) { return isAhead(each, winner); });
    all.erase(all.begin(), all.end() - ptrdiff_t(std::min(most, all.size())));
    return all;
  }
  size_t countAhead(const Winner& winner) const {
    auto others = withOthers({}, [&](const Winner& each) { return isAhead(each, winner); });
    auto rows = run("count(*) FROM (SELECT 1", "> (?3, ?4) LIMIT ?5)", winner, mostCounted);
    return others.size() + (rows.empty() ? 0 : size_t(rows[0][0].whole()));
  }

 private:
  std::vector<Database::Row> run(const std::string& columns, const std::string& place, const Winner& winner,
                                 size_t most) const {
    std::string text = "SELECT " + columns + " FROM places WHERE day = ?1 " +
                       (_country.empty() ? "" : "AND country = ?2 ") + "AND (wins, id) " + place;
    return _database.run(text.c_str(), {_day, _country, winner.wins, winner.id, most});
  }
  std::vector<Winner> select(const std::string& place, const Winner& winner, size_t most) const {
    std::vector<Winner> found;
    for (const auto& row : run("id, name, photo, country, wins", place + " LIMIT ?5", winner, most))
      found.push_back({row[0].text(), row[1].text(), row[2].text(), row[3].text(), row[4].whole()});
    return found;
  }
  // Adds the player and the residents, if they belong there. Residents win up to three tournaments a day.
  template <class Condition>
  std::vector<Winner> withOthers(std::vector<Winner> all, Condition belongs) const {
    for (const Resident& each : residents) {
      Winner winner{each.id, each.name, "", each.country, _day ? int((each.wins + _day) % 4) : each.wins};
      if (winner.wins && (_country.empty() || _country == winner.country) && belongs(winner))
        all.push_back(std::move(winner));
    }
    if (_own && belongs(*_own) && std::ranges::find(all, _own->id, &Winner::id) == all.end())
      all.push_back(*_own);
    std::ranges::sort(all, isAhead);
    return all;
  }

  Database& _database;
  int64_t _day;
  std::string _country;
  std::optional<Winner> _own;
};

}  // namespace

// Writes down a player's wins of all days (day 0) and those of his last one. Of players with one address only
// the three best have a place.
void Leaderboard::update(Database& database, const Player& player) {
  const Player::Tournaments& duels = player.tournaments;
  if (player.isGuest || duels.wins == 0) return;
  // The day before stays, too: its ranks pay other players their coins when they come again.
  database.run("DELETE FROM places WHERE id = ?1 AND day != 0 AND day NOT BETWEEN ?2 - 1 AND ?2",
               {player.id, duels.lastWinDay});
  for (auto [day, wins] : {std::pair(int64_t(0), duels.wins), {duels.lastWinDay, duels.winsThatDay}}) {
    Value known = database.value("SELECT wins FROM places WHERE id = ? AND day = ? AND country = ?",
                                 {player.id, day, player.country});
    if (wins == 0 || known == wins) continue;
    Value address = database.value("SELECT address FROM circles WHERE player = ?", {player.id});
    Value ahead =
        database.value("SELECT count(*) FROM places WHERE day = ? AND address = ? AND wins >= ? AND id != ?",
                       {day, address, wins, player.id});
    if (ahead.whole() >= mostOfAddress) continue;
    database.run("INSERT OR REPLACE INTO places VALUES (?, ?, ?, ?, ?, ?, ?)",
                 {player.id, day, player.username, player.photoPath, player.country, wins, address});
    database.run(
        "DELETE FROM places WHERE day = ?1 AND id IN (SELECT id FROM places "
        "WHERE day = ?1 AND address = ?2 ORDER BY wins DESC LIMIT -1 OFFSET ?3)",
        {day, address, mostOfAddress});
  }
}

int Leaderboard::placeOf(const Player& player, int64_t day) const {
  Ranks ranks(_database, day, "", &player);
  return ranks.own() ? 1 + int(ranks.countAhead(*ranks.own())) : 0;
}

Value Leaderboard::answer(const Value& question, const Player* asking) const {
  Ranks ranks(_database, question["period"] == "daily" ? _now / 86400 : 0,
              question["modifier"] == "country" ? question["country"].text() : "", asking);
  const auto& own = ranks.own();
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
  // A neighbour who is among the first 50 isn't told twice.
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
