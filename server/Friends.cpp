#include "server/Friends.h"

#include <algorithm>

#include "platform/base/Json.h"
#include "server/Residents.h"

using platform::Value;

namespace game {
namespace {

constexpr int mostOfCircle = 200, mostOfHour = 25, mostOfAddress = 10;
constexpr int mostAsked = 50;     // circles, for a place
constexpr size_t mostKnown = 20;  // each takes up to two megabytes

}  // namespace

// An older file has no circles yet: those who have played lately come together.
void Friends::prepare() {
  _database.run(
      "CREATE TABLE IF NOT EXISTS circles "
      "(player TEXT PRIMARY KEY, circle INTEGER, address TEXT, hour INTEGER) WITHOUT ROWID");
  _database.run("CREATE INDEX IF NOT EXISTS circlesByNumber ON circles (circle, address, hour)");
  _database.run("CREATE INDEX IF NOT EXISTS circlesByAddress ON circles (address)");
  _database.run("CREATE TABLE IF NOT EXISTS faces (id TEXT PRIMARY KEY, seen TEXT)");
  _database.run("DELETE FROM faces");  // another version may have changed the players, or see them otherwise
  if (!_database.run("SELECT 1 FROM circles LIMIT 1").empty()) return;
  _database.run(
      "INSERT INTO circles (player, circle) SELECT id, 1 + (row_number() OVER "
      "(ORDER BY json_extract(record, '$.daily.lastDay') DESC, rowid) - 1) / ? "
      "FROM players WHERE isGuest = 0 AND json_extract(record, '$.points') > 0",
      {mostOfCircle});
}

void Friends::hear(Origin origin) {
  _origin = std::move(origin);
  _asked.clear();
}

void Friends::forget() {
  _known.clear(), _asked.clear();
  _firstWithRoom = 1;
}

int Friends::circleOf(const std::string& player) {
  auto [asked, isNew] = _asked.try_emplace(player);
  if (!isNew) return asked->second;
  auto rows = _database.run("SELECT circle FROM circles WHERE player = ?", {player});
  return asked->second = rows.empty() ? freeCircle() : rows[0][0].whole();
}

// The first one with room, and with few of this origin: those who come at the same time meet each other, even
// if most of them are one stranger's.
int Friends::freeCircle() {
  constexpr const char* size = "SELECT count(*) FROM circles WHERE circle = ?";
  while (_database.run(size, {_firstWithRoom})[0][0].whole() >= mostOfCircle) ++_firstWithRoom;
  auto rows = _database.run(
      "SELECT circle FROM circles WHERE circle BETWEEN ?1 AND ?2 GROUP BY circle "
      "HAVING count(*) < ?3 AND total(address = ?4) < ?6 AND total(hour = ?5) < ?7 LIMIT 1",
      {_firstWithRoom, _firstWithRoom + mostAsked, mostOfCircle, _origin.address, _origin.hour, mostOfAddress,
       mostOfHour});
  if (!rows.empty()) return rows[0][0].whole();
  return _database.run("SELECT max(circle) FROM circles")[0][0].whole() + 1;
}

// The players' whole records take several times as long to read.
const Friends::Circle& Friends::read(int number) {
  if (auto known = _known.find(number); known != _known.end()) return known->second;
  if (_known.size() >= mostKnown) _known.erase(_known.begin());
  Circle circle;
  for (const auto& row : _database.run("SELECT player, seen, iif(seen IS NULL, record, NULL) FROM circles "
                                       "JOIN players ON players.id = player "
                                       "LEFT JOIN faces ON faces.id = player WHERE circle = ?",
                                       {number})) {
    auto seen = platform::parseJson(row[1].isText() ? row[1].text() : row[2].text());
    if (!seen) continue;
    Player player;
    if (!row[1].isText()) platform::Fields::fill(player, *seen);
    circle[row[0].text()] = row[1].isText() ? *seen : keep(player);
  }
  for (const Resident& each : residents) circle[each.id] = asPlayer(each).friendData(_scores);
  return _known[number] = std::move(circle);
}

Value Friends::keep(const Player& player) {
  Value seen = player.friendData(_scores);
  _database.run(
      "INSERT INTO faces VALUES (?, ?) ON CONFLICT DO UPDATE SET seen = excluded.seen "
      "WHERE seen != excluded.seen",
      {player.id, platform::writeJson(seen)});
  return seen;
}

void Friends::update(const Player& player) {
  if (player.isGuest || (player.points == 0 && player.tournaments.wins == 0)) return;
  int number = circleOf(player.id);
  _database.run("INSERT OR IGNORE INTO circles (player, circle, address, hour) VALUES (?, ?, ?, ?)",
                {player.id, number, _origin.address, _origin.hour});
  Value seen = keep(player);
  if (auto known = _known.find(number); known != _known.end()) known->second[player.id] = seen;
}

std::vector<Value> Friends::of(const Player& player) {
  std::vector<Value> friends;
  if (player.isGuest) return friends;
  for (const auto& [id, seen] : read(circleOf(player.id)))
    if (id != player.id) friends.push_back(seen);
  return friends;
}

std::vector<std::string> Friends::among(const Player& player, const Value& ids) {
  std::vector<std::string> friends;
  if (player.isGuest || ids.size() == 0) return friends;
  const Circle& circle = read(circleOf(player.id));
  if (!circle.contains(player.id)) return friends;
  for (const Value& id : ids.items())
    if (id != player.id && circle.contains(id.text())) friends.push_back(id.text());
  std::ranges::sort(friends);
  friends.erase(std::ranges::unique(friends).begin(), friends.end());
  return friends;
}

}  // namespace game
