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
constexpr int mostOfAddress = 3;         // among the winners of a day, or ever

struct Winner {
  std::string id, name, photo, country;
  int wins = 0;
};

// By wins; who has as many as another stands in the order of the ids.
bool isAhead(const Winner& one, const Winner& other) {
  return one.wins != other.wins ? one.wins > other.wins : one.id < other.id;
}

// Members and residents with a win: of one day, or ever with the day 0; of one country, or of the world
// without one. Who asks is always among them.
class Ranks {
 public:
  Ranks(Database& database, int64_t ofDay, std::string ofCountry, const Player* player)
      : _database(database), _day(ofDay), _country(std::move(ofCountry)) {
    if (!_country.empty()) _winners += "AND country = ?2 ";
    if (!player || player->isGuest || (!_country.empty() && player->country != _country)) return;
    const Player::Tournaments& duels = player->tournaments;
    int wins = _day == 0 ? duels.wins : duels.lastWinDay == _day ? duels.winsThatDay : 0;
    if (wins > 0) _own = {player->id, player->username, player->photoPath, player->country, wins};
  }

  const std::optional<Winner>& own() const { return _own; }
  std::vector<Winner> behind(const Winner& winner, size_t most) const {
    auto found =
        select("AND wins = ?3 AND id > ?4 ORDER BY id", "AND wins < ?3 ORDER BY wins DESC, id", winner, most);
    auto all = merged(std::move(found), [&](const Winner& each) { return isAhead(winner, each); });
    all.resize(std::min(most, all.size()));
    return all;
  }
  std::vector<Winner> ahead(const Winner& winner, size_t most) const {
    auto found = select("AND wins = ?3 AND id < ?4 ORDER BY id DESC", "AND wins > ?3 ORDER BY wins, id DESC",
                        winner, most);
    auto all = merged(std::move(found), [&](const Winner& each) { return isAhead(each, winner); });
    all.erase(all.begin(), all.end() - ptrdiff_t(std::min(most, all.size())));
    return all;
  }
  size_t countAhead(const Winner& winner) const {
    auto rows = run("SELECT count(*) FROM (SELECT 1" + _winners + "AND wins > ?3 UNION ALL SELECT 1" +
                        _winners + "AND wins = ?3 AND id < ?4 LIMIT ?5)",
                    winner, mostCounted);
    auto others = merged({}, [&](const Winner& each) { return isAhead(each, winner); });
    return others.size() + (rows.empty() ? 0 : size_t(rows[0][0].whole()));
  }

 private:
  std::vector<Database::Row> run(const std::string& text, const Winner& winner, size_t most) const {
    return _database.run(text.c_str(), {_day, _country, winner.wins, winner.id, most});
  }
  // Together, both would be looked for among all who have as many wins: on a day that's nearly everybody.
  std::vector<Winner> select(const char* equals, const char* others, const Winner& winner,
                             size_t most) const {
    std::vector<Winner> found;
    for (std::string which : {equals, others})
      for (const auto& row :
           run("SELECT id, name, photo, country, wins" + _winners + which + " LIMIT ?5", winner, most))
        found.push_back({row[0].text(), row[1].text(), row[2].text(), row[3].text(), row[4].whole()});
    return found;
  }
  // With who asks and those of the residents, if they belong there. These win up to three a day.
  template <class Condition>
  std::vector<Winner> merged(std::vector<Winner> all, Condition belongs) const {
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
  std::string _country, _winners = " FROM places WHERE day = ?1 ";
  std::optional<Winner> _own;
};

}  // namespace

// Of those who began to play at one address, the best have a place, among the winners ever (day 0) and among
// those of their last day.
void Leaderboard::update(Database& database, const Player& player) {
  const Player::Tournaments& duels = player.tournaments;
  if (player.isGuest || duels.wins == 0) return;
  // The day before his last win stays: others are paid by its ranks when they come again.
  database.run("DELETE FROM places WHERE id = ?1 AND day != 0 AND day NOT BETWEEN ?2 - 1 AND ?2",
               {player.id, duels.lastWinDay});
  for (auto [day, wins] : {std::pair(int64_t(0), duels.wins), {duels.lastWinDay, duels.winsThatDay}}) {
    Value known = database.value("SELECT wins FROM places WHERE id = ? AND day = ?", {player.id, day});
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
