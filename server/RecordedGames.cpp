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
constexpr int firstOwnId = 1000;  // those below are the pack's

int number(const Value& text) { return toInt32(strictNumber(text.text())); }

}  // namespace

RecordedGames::RecordedGames(Database& database, const std::string& file) : _database(database) {
  auto text = FileBytes::map(file);
  auto records = text ? parseJson(text->text()) : Error{text.error()};
  _database.together([&] {
    _database.run(
        "CREATE TABLE IF NOT EXISTS games "
        "(id INTEGER PRIMARY KEY, level INTEGER, threshold INTEGER, time INTEGER, actions TEXT)");
    if (!records) return;
    for (const Value& record : records->items()) add(record, record["recordId"]);
  });
}

void RecordedGames::add(const Value& record, const Value& id) {
  _database.run(
      "INSERT OR REPLACE INTO games (id, level, threshold, time, actions) VALUES (?, ?, ?, ?, ?)",
      {id, record["levelId"], record["minThreshold"], record["gameTime"], writeJson(record["data"])});
}

void RecordedGames::store(const Value& form) {
  auto record = parseJson(form["data"].text());
  if (form["is_valid"].text() != "1" || !record) return;
  int level = (*record)["levelId"].whole();
  size_t actions = (*record)["data"].items().size();
  if (level < firstLevel || level > lastLevel || actions == 0 || actions > mostActions) return;
  auto last = _database.run("SELECT max(id) FROM games");
  add(*record, std::max(last[0][0].whole(), firstOwnId) + 1);
  _database.run(
      "DELETE FROM games WHERE level = ?1 AND id > ?2 AND id NOT IN "
      "(SELECT id FROM games WHERE level = ?1 ORDER BY id DESC LIMIT ?3)",
      {level, firstOwnId, mostOfLevel});
}

// By its number, else one of a level that the player may see: slow opponents come first, fast ones in the
// final.
Value RecordedGames::find(const Value& form) const {
  auto games =
      _database.run("SELECT id, level, actions FROM games WHERE id = ?", {number(form["record_id"])});
  if (games.empty()) {
    int level = number(form["setTourneyLevel"]), reached = number(form["max_level"]);
    games = _database.run(
        "SELECT id, level, actions FROM (SELECT * FROM games WHERE CASE WHEN ?1 > 0 THEN level = ?1 "
        "ELSE threshold BETWEEN 1 AND ?2 END ORDER BY random() LIMIT ?3) ORDER BY time DESC",
        {level, reached, mostToChooseFrom});
  }
  if (games.empty()) return Value::map({{"status", false}});
  size_t round = size_t(std::clamp(number(form["round_num"]), 0, rounds - 1));
  size_t first = games.size() * round / rounds,
         end = std::max(games.size() * (round + 1) / rounds, first + 1);
  const auto& game = games[std::min(first + std::random_device()() % (end - first), games.size() - 1)];
  auto actions = parseJson(game[2].text());
  return Value::map({{"status", true},
                     {"recordId", game[0]},
                     {"levelId", game[1]},
                     {"data", actions ? *actions : Value::list()}});
}

}  // namespace game
