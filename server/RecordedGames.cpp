#include "server/RecordedGames.h"

#include <algorithm>
#include <random>

#include "platform/assets/FileBytes.h"
#include "platform/base/Json.h"

using namespace platform;

namespace game {
namespace {

constexpr int firstLevel = 5001, lastLevel = 9999;
constexpr int rounds = 3, mostActions = 2000, mostOfLevel = 300, mostToChooseFrom = 90;
constexpr int firstOwnId = 1000;             // those below are the pack's
constexpr size_t longestRecord = 100 << 10;  // usual ones have 15 KB

int number(const Value& text) { return toInt32(strictNumber(text.text())); }

}  // namespace

RecordedGames::RecordedGames(Database& database, const std::string& file, Value levels)
    : _database(database), _levels(std::move(levels)) {
  auto text = FileBytes::map(file);
  auto records = text ? parseJson(text->text()) : Error{text.error()};
  _database.together([&] {
    _database.run(
        "CREATE TABLE IF NOT EXISTS games "
        "(id INTEGER PRIMARY KEY, level INTEGER, threshold INTEGER, time INTEGER, actions TEXT)");
    if (_database.run("SELECT 1 FROM pragma_table_info('games') WHERE name = 'player'").empty())
      _database.run("ALTER TABLE games ADD COLUMN player TEXT");
    _database.run("CREATE UNIQUE INDEX IF NOT EXISTS gamesOfPlayers ON games (player, level)");
    _database.run("CREATE INDEX IF NOT EXISTS gamesOfLevels ON games (level, threshold, time)");
    if (!records) return;
    for (const Value& record : records->items()) add(record, record["recordId"], nullptr);
  });
}

void RecordedGames::add(const Value& record, const Value& id, const Value& player) {
  _database.run(
      "INSERT OR REPLACE INTO games (id, level, threshold, time, actions, player) VALUES (?, ?, ?, ?, ?, ?)",
      {id, record["levelId"], _levels[record["levelId"].whole()]["threshold"], record["gameTime"],
       writeJson(record["data"]), player});
}

// The first action comes at once, whenever it was recorded.
bool RecordedGames::isPossible(const Value& record) const {
  int level = record["levelId"].whole();
  const Value& limits = _levels[level];
  auto actions = record["data"].items();
  if (level < firstLevel || level > lastLevel || limits.isNone()) return false;
  if (actions.empty() || actions.size() > mostActions) return false;
  double points = 0, time = 0;
  for (const Value& action : actions) {
    points = std::max(points, action["scores"].number(0));
    if (&action != &actions[0]) time += std::max(0.0, action["time"].number(0));
  }
  return points <= limits["points"].number() &&
         time * limits["points"].number() >= points * limits["time"].number();
}

void RecordedGames::store(const Value& form, const std::string& player) {
  const std::string& text = form["data"].text();
  if (form["is_valid"].text() != "1" || text.size() > longestRecord) return;
  auto record = parseJson(text);
  if (!record || !isPossible(*record)) return;
  auto last = _database.run("SELECT max(id) FROM games");
  add(*record, std::max(last[0][0].whole(), firstOwnId) + 1, player);
  _database.run(
      "DELETE FROM games WHERE level = ?1 AND id > ?2 AND id NOT IN "
      "(SELECT id FROM games WHERE level = ?1 ORDER BY id DESC LIMIT ?3)",
      {(*record)["levelId"], firstOwnId, mostOfLevel});
}

// By its number, else one of a level that the player may see: slow opponents come first, fast ones in the
// final.
Value RecordedGames::find(const Value& form) const {
  int level = number(form["setTourneyLevel"]), reached = number(form["max_level"]);
  auto games = _database.run("SELECT id FROM games WHERE id = ?", {number(form["record_id"])});
  if (games.empty())
    games = _database.run(level > 0
                              ? "SELECT id FROM (SELECT id, time FROM games WHERE level = ?1 "
                                "ORDER BY random() LIMIT ?3) ORDER BY time DESC"
                              : "SELECT id FROM (SELECT id, time FROM games WHERE threshold BETWEEN 1 AND ?2 "
                                "ORDER BY random() LIMIT ?3) ORDER BY time DESC",
                          {level, reached, mostToChooseFrom});
  if (games.empty()) return Value::map({{"status", false}});
  size_t round = size_t(std::clamp(number(form["round_num"]), 0, rounds - 1));
  size_t first = games.size() * round / rounds,
         end = std::max(games.size() * (round + 1) / rounds, first + 1);
  const Value& id = games[std::min(first + std::random_device()() % (end - first), games.size() - 1)][0];
  auto game = _database.run("SELECT level, actions FROM games WHERE id = ?", {id})[0];
  auto actions = parseJson(game[1].text());
  return Value::map({{"status", true},
                     {"recordId", id},
                     {"levelId", game[0]},
                     {"data", actions ? *actions : Value::list()}});
}

}  // namespace game
