#include "server/Friends.h"

#include <algorithm>
#include <set>

#include "platform/base/Json.h"
#include "server/Residents.h"

using platform::Value;

namespace game {
namespace {

constexpr int mostOfCircle = 200, mostOfOrigin = 25;
constexpr int mostAsked = 50;     // circles, for a place
constexpr size_t mostKnown = 20;  // each takes up to two megabytes

}  // namespace

// An older file has no circles yet: those who have played lately come together.
void Friends::prepare() {
  _database.run(
      "CREATE TABLE IF NOT EXISTS circles (player TEXT PRIMARY KEY, circle INTEGER, address TEXT, hour "
      "INTEGER) "
      "WITHOUT ROWID");
  _database.run("CREATE INDEX IF NOT EXISTS circlesByNumber ON circles (circle, address, hour)");
  if (!_database.run("SELECT 1 FROM circles LIMIT 1").empty()) return;
  _database.run(
      "INSERT INTO circles (player, circle) SELECT id, 1 + (row_number() OVER "
      "(ORDER BY json_extract(record, '$.daily.lastDay') DESC, rowid) - 1) / ? "
      "FROM players WHERE isGuest = 0 AND json_extract(record, '$.points') > 0",
      {mostOfCircle});
}

int Friends::circleOf(const std::string& player) {
  auto rows = _database.run("SELECT circle FROM circles WHERE player = ?", {player});
  return rows.empty() ? 0 : rows[0][0].whole();
}

// The first one with room, and with few of this origin.
int Friends::circleFor(const Origin& origin) {
  constexpr const char* size = "SELECT count(*) FROM circles WHERE circle = ?";
  while (_database.run(size, {_firstWithRoom})[0][0].whole() >= mostOfCircle) ++_firstWithRoom;
  auto rows = _database.run(
      "SELECT circle FROM circles WHERE circle BETWEEN ?1 AND ?2 GROUP BY circle "
      "HAVING count(*) < ?3 AND total(address = ?4) < ?6 AND total(hour = ?5) < ?6 LIMIT 1",
      {_firstWithRoom, _firstWithRoom + mostAsked, mostOfCircle, origin.address, origin.hour, mostOfOrigin});
  if (!rows.empty()) return rows[0][0].whole();
  return _database.run("SELECT max(circle) FROM circles")[0][0].whole() + 1;
}

const Friends::Circle& Friends::read(int number) {
  if (auto known = _known.find(number); known != _known.end()) return known->second;
  if (_known.size() >= mostKnown) _known.erase(_known.begin());
  Circle& circle = _known[number];
  for (const auto& row : _database.run(
           "SELECT record FROM circles JOIN players ON id = player WHERE circle = ? ORDER BY players.rowid",
           {number})) {
    auto record = platform::parseJson(row[0].text());
    Player player;
    if (record) platform::Fields::fill(player, *record);
    circle.push_back({player.id, player.friendData(_scores)});
  }
  for (const Resident& each : residents) circle.push_back({each.id, asPlayer(each).friendData(_scores)});
  return circle;
}

void Friends::update(const Player& player, const Origin& origin) {
  if (player.isGuest || player.points == 0) return;
  int number = circleOf(player.id);
  if (number == 0) {
    number = circleFor(origin);
    _database.run("INSERT INTO circles (player, circle, address, hour) VALUES (?, ?, ?, ?)",
                  {player.id, number, origin.address, origin.hour});
  }
  auto known = _known.find(number);
  if (known == _known.end()) return;
  Circle& circle = known->second;
  auto place = std::ranges::find(circle, player.id, &Friend::id);
  if (place == circle.end())
    place = circle.insert(circle.end() - ptrdiff_t(std::size(residents)), {player.id, {}});
  place->data = player.friendData(_scores);
}

std::vector<Friends::Friend> Friends::of(const Player& player, const Origin& origin) {
  if (player.isGuest) return {};
  int number = circleOf(player.id);
  Circle friends = read(number ? number : circleFor(origin));
  std::erase_if(friends, [&](const Friend& each) { return each.id == player.id; });
  return friends;
}

std::vector<std::string> Friends::among(const Player& player, const Origin& origin, const Value& ids) {
  std::set<std::string_view> named;
  for (const Value& id : ids.items()) named.insert(id.text());
  std::vector<std::string> friends;
  if (named.empty()) return friends;
  for (const Friend& each : of(player, origin))
    if (named.contains(each.id)) friends.push_back(each.id);
  return friends;
}

}  // namespace game
