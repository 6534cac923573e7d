#include "server/Friends.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "server/Residents.h"

using platform::Value;

namespace game {
namespace {

constexpr int mostOfCircle = 50, mostOfHour = 25, mostOfAddress = 5;
constexpr int mostAsked = 20;  // circles that are looked at for a free place
constexpr size_t shown = 5;    // friends with the best scores of a level

// "1 5000 3 2 7200 1 ": the number, the score and the stars of each level.
std::string writeResults(const Player& player) {
  std::string text;
  for (const auto& [number, result] : player.levels)
    for (int each : {number, result.score, std::clamp(result.stars, 0, 3)})
      text += std::to_string(each) + ' ';
  return text;
}

// Which friends are best at each level. A result above the level's number in `mostScores` doesn't count.
class BestOfLevels {
 public:
  explicit BestOfLevels(const std::vector<std::pair<int, int>>& mostScores)
      : _mostScores(mostScores), _best(mostScores.size()) {}

  // `who` is a friend's place in their list. Gives the furthest level that he has played.
  std::pair<int, Player::Result> add(uint16_t who, const std::string& results) {
    std::pair<int, Player::Result> furthest;
    size_t level = 0;
    for (const char *at = results.data(), *end = at + results.size(); at < end;) {
      int numbers[3]{};
      for (int& each : numbers)
        if (at < end) at = std::from_chars(at, end, each).ptr + 1;
      auto [number, score, stars] = numbers;
      while (level < _best.size() && _mostScores[level].first < number) ++level;
      if (level == _best.size()) break;
      if (_mostScores[level].first != number || score > _mostScores[level].second) continue;
      furthest = {number, {.score = score, .stars = stars}};
      Place place{score, who, uint8_t(stars)};
      for (Place& each : _best[level])
        if (place.score > each.score) std::swap(place, each);
    }
    return furthest;
  }

  template <class Take>
  void each(Take take) const {
    for (size_t level = 0; level < _best.size(); ++level)
      for (const Place& each : _best[level])
        if (each.score > 0)
          take(each.who,
               std::pair(_mostScores[level].first, Player::Result{.score = each.score, .stars = each.stars}));
  }

 private:
  struct Place {
    int score = 0;
    uint16_t who = 0;
    uint8_t stars = 0;
  };
  const std::vector<std::pair<int, int>>& _mostScores;
  std::vector<std::array<Place, shown>> _best;
};

}  // namespace

// Good players get up to twice what a level asks for, and boosters bring more.
Friends::Friends(Database& database, const Value& scores) : _database(database) {
  constexpr double mostTimes = 3;
  for (const auto& [number, score] : scores.entries())
    _mostScores.emplace_back(std::stoi(number), int(std::min(score.number(0) * mostTimes, 1e9)));
  std::ranges::sort(_mostScores);
}

int Friends::circleOf(const std::string& player, const Origin& origin) {
  Value circle = _database.value("SELECT circle FROM circles WHERE player = ?", {player});
  return circle.isNone() ? freeCircle(origin) : circle.whole();
}

// The first circle that has room and few members of this origin. So players who begin at the same time meet
// each other, even if a stranger makes most of the accounts. Besides the first circles with room, the last
// ones are looked at.
int Friends::freeCircle(const Origin& origin) {
  constexpr const char* size = "SELECT count(*) FROM circles WHERE circle = ?";
  while (_database.value(size, {_firstWithRoom}).whole() >= mostOfCircle) ++_firstWithRoom;
  int last = _database.value("SELECT max(circle) FROM circles").whole();
  for (int from : {_firstWithRoom, last - mostAsked + 1}) {
    Value found = _database.value(
        "SELECT circle FROM circles WHERE circle BETWEEN ?1 AND ?2 GROUP BY circle "
        "HAVING count(*) < ?3 AND total(address = ?4) < ?6 AND total(hour = ?5) < ?7 LIMIT 1",
        {from, from + mostAsked - 1, mostOfCircle, origin.address, origin.hour, mostOfAddress, mostOfHour});
    if (!found.isNone()) return found.whole();
  }
  return last + 1;
}

void Friends::update(const Player& player, const Origin& origin) {
  if (player.isGuest || (player.points == 0 && player.tournaments.wins == 0)) return;
  _database.run("INSERT OR IGNORE INTO circles (player, circle, address, hour) VALUES (?, ?, ?, ?)",
                {player.id, circleOf(player.id, origin), origin.address, origin.hour});
  _database.run(
      "INSERT INTO portraits VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE "
      "SET name = excluded.name, xpLevel = excluded.xpLevel, results = excluded.results "
      "WHERE xpLevel != excluded.xpLevel OR results != excluded.results OR name != excluded.name",
      {player.id, player.username, player.xpLevel, writeResults(player)});
}

std::vector<Player> Friends::of(const Player& player, const Origin& origin) {
  std::vector<Player> friends;
  if (player.isGuest) return friends;
  BestOfLevels best(_mostScores);
  std::vector<std::pair<int, Player::Result>> furthest;
  auto add = [&](const std::string& id, const std::string& name, int xpLevel, const std::string& results) {
    furthest.push_back(best.add(uint16_t(friends.size()), results));
    Player& each = friends.emplace_back();
    each.id = id, each.username = name, each.xpLevel = xpLevel;
  };
  for (const auto& row :
       _database.run("SELECT player, name, xpLevel, results FROM circles JOIN portraits USING (player) "
                     "WHERE circle = ? AND player != ?",
                     {circleOf(player.id, origin), player.id}))
    add(row[0].text(), row[1].text(), row[2].whole(), row[3].text());
  for (const Resident& each : residents) add(each.id, each.name, 1, writeResults(asPlayer(each)));
  best.each([&](size_t who, const auto& result) { friends[who].levels.insert(result); });
  for (size_t i = 0; i < friends.size(); ++i)
    if (furthest[i].first) friends[i].levels.insert(furthest[i]);
  return friends;
}

int Friends::count(const Player& player, const Origin& origin) {
  if (player.isGuest) return 0;
  Value others = _database.value("SELECT count(*) FROM circles WHERE circle = ? AND player != ?",
                                 {circleOf(player.id, origin), player.id});
  return others.whole() + int(std::size(residents));
}

Friends::Ids Friends::receivers(const Player& player) {
  Ids ids;
  for (const auto& row : _database.run(
           "SELECT player FROM circles WHERE circle = (SELECT circle FROM circles WHERE player = ?)",
           {player.id}))
    ids.insert(row[0].text());
  if (!ids.erase(player.id)) return ids;
  for (const Resident& each : residents) ids.insert(each.id);
  return ids;
}

}  // namespace game
