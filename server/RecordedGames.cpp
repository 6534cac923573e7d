#include "server/RecordedGames.h"

#include <algorithm>
#include <random>

#include "platform/assets/FileBytes.h"
#include "platform/base/Json.h"

using namespace platform;

namespace game {
namespace {

constexpr int rounds = 3, mostActions = 1000, mostToChooseFrom = 90;
constexpr int mostOfLevel = 100, mostOfOrigin = 5;
constexpr double leastReached = 0.5;         // of the points: who stands idle is no opponent
constexpr int lastOfPack = 1000;             // those above are the players'
constexpr size_t longestRecord = 100 << 10;  // usual ones have 15 KB

int number(const Value& text) { return toInt32(strictNumber(text.text())); }

}  // namespace

bool RecordedGames::prepare(const std::string& file) {
  auto text = FileBytes::map(file);
  auto records = text ? parseJson(text->text()) : Error{text.error()};
  return _database.together([&] {
    forgetImpossible();
    if (!records) return;
    for (const Value& record : records->items()) add(record["recordId"].whole(), RecordedGame(record));
  });
}

// A level may have been another one when they were played.
void RecordedGames::forgetImpossible() {
  std::vector<Value> impossible;
  _database.each("SELECT id, level, actions FROM games WHERE id > ?", {lastOfPack}, [&](const auto& row) {
    auto actions = parseJson(row[2].text());
    RecordedGame game(Value::map({{"levelId", row[1]}, {"data", actions ? *actions : Value()}}));
    if (!reached(game)) impossible.push_back(row[0]);
  });
  for (const Value& id : impossible) _database.run("DELETE FROM games WHERE id = ?", {id});
}

void RecordedGames::add(int id, const RecordedGame& game, const Value& player, const Origin& origin) {
  Value actions = Value::list();
  for (const auto& action : game.actions) actions.push(action->toObject());
  _database.run(
      "INSERT OR REPLACE INTO games (id, level, threshold, time, actions, player, address, hour) "
      "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
      {id, game.levelId, _tables["DUELS"][game.levelId]["minThreshold"], game.time(), writeJson(actions),
       player, origin.address, origin.hour});
}

std::optional<double> RecordedGames::reached(const RecordedGame& game) const {
  const Value& duel = _tables["DUELS"][game.levelId];
  if (!duel.isMap() || game.actions.empty() || game.actions.size() > mostActions) return {};
  std::vector<std::shared_ptr<TaskVO>> goals;
  for (const Value& goal : duel["tasks"].items()) goals.push_back(std::make_shared<TaskVO>(goal));
  return game.reached(duel["moves"].whole(), goals, _tables["TSCORING"]);
}

void RecordedGames::store(const Value& form, const std::string& player, const Origin& origin) {
  const std::string& text = form["data"].text();
  if (form["is_valid"].text() != "1" || text.size() > longestRecord) return;
  auto record = parseJson(text);
  if (!record) return;
  RecordedGame game(*record);
  if (reached(game).value_or(0) < leastReached) return;
  int last = _database.value("SELECT max(id) FROM games").whole();
  add(std::max(last, lastOfPack) + 1, game, player, origin);
  // Of an hour, one game of each address comes before anybody's second.
  _database.run(
      "DELETE FROM games WHERE level = ?1 AND id > ?2 AND id NOT IN (SELECT id FROM "
      "(SELECT *, row_number() OVER (PARTITION BY hour ORDER BY ofAddress, id DESC) AS ofHour FROM "
      "(SELECT id, address, hour, row_number() OVER (PARTITION BY address ORDER BY id DESC) AS ofAddress "
      "FROM games WHERE level = ?1 AND id > ?2)) "
      "WHERE (address IS NULL OR ofAddress <= ?3) AND (hour IS NULL OR ofHour <= ?3) "
      "ORDER BY id DESC LIMIT ?4)",
      {game.levelId, lastOfPack, mostOfOrigin, mostOfLevel});
}

// By its number, else one of a level that the player may see: slow opponents come first, fast ones in the
// final. Every other time he chooses among the pack's, however many games others have sent; else one of each
// address stands beside these, so that nobody is met too often where few play.
Value RecordedGames::find(const Value& form) const {
  int level = number(form["setTourneyLevel"]), reached = number(form["max_level"]);
  auto games = _database.run("SELECT id FROM games WHERE id = ?", {number(form["record_id"])});
  bool isPacks = std::random_device()() % 2;
  for (int i = 0; i < 2 && games.empty(); ++i, isPacks = !isPacks)
    games = _database.run(
        "SELECT id FROM (SELECT id, time, max(random()) FROM games "
        "WHERE iif(?1 > 0, level = ?1, threshold BETWEEN 1 AND ?2) AND (id <= ?4 OR NOT ?5) "
        "GROUP BY ifnull(address, id) ORDER BY random() LIMIT ?3) ORDER BY time DESC",
        {level, reached, mostToChooseFrom, lastOfPack, isPacks});
  if (games.empty()) return Value::map({{"status", false}});
  size_t round = size_t(std::clamp(number(form["round_num"]), 0, rounds - 1));
  size_t first = games.size() * round / rounds,
         end = std::max(games.size() * (round + 1) / rounds, first + 1);
  const Value& id = games[std::min(first + std::random_device()() % (end - first), games.size() - 1)][0];
  auto game = _database.run("SELECT level, actions FROM games WHERE id = ?", {id})[0];
  std::string answer = writeJson(Value::map({{"status", true}, {"recordId", id}, {"levelId", game[0]}}));
  answer.back() = ',';
  return (answer += "\"data\":") += game[1].text() + "}";  // as it was stored
}

}  // namespace game
