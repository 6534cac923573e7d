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
constexpr double timeOfMove = 700;           // milliseconds, of the quickest players
constexpr int longestPause = 20000;          // an opponent doesn't ponder any longer
constexpr int lastOfPack = 1000;             // the ids above are those of players' games
constexpr size_t longestRecord = 100 << 10;  // usual ones have 15 KB

int number(const Value& text) { return toInt32(strictNumber(text.text())); }

}  // namespace

bool RecordedGames::prepare(const std::string& file) {
  auto text = FileBytes::map(file);
  auto records = text ? parseJson(text->text()) : Error{text.error()};
  return _database.together([&] {
    if (!records) return;
    for (const Value& record : records->items()) add(record["recordId"].whole(), RecordedGame(record));
  });
}

void RecordedGames::add(int id, const RecordedGame& game, const Value& player, const Origin& origin) {
  Value actions = Value::list();
  double time = 0;
  for (const auto& action : game.actions) actions.push(action->toObject()), time += action->time;
  _database.run(
      "INSERT OR REPLACE INTO games (id, level, threshold, time, actions, player, address, hour) "
      "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
      {id, game.levelId, _tables["DUELS"][game.levelId]["minThreshold"], time, writeJson(actions), player,
       origin.address, origin.hour});
}

// Points come from the level's goals alone: TSCORING tells by their types what each item brings. Half of them
// may fall at once, the last ones take their time.
bool RecordedGames::isOpponent(const RecordedGame& game) const {
  const Value &duel = _tables["DUELS"][game.levelId], &points = _tables["TSCORING"];
  if (!duel.isMap() || game.actions.empty() || game.actions.size() > mostActions) return false;
  std::vector<TaskVO> goals;
  double all = 0, met = 0, reached = 0;
  for (const Value& goal : duel["tasks"].items()) {
    const TaskVO& added = goals.emplace_back(goal);
    all += added.amount * points[added.taskType].number(0);
  }
  double moves = duel["moves"].number(0),
         time = timeOfMove - game.actions[0]->time;  // that one comes at once
  for (const auto& action : game.actions) {
    time += action->time;
    for (TaskVO& goal : goals) {
      if (!action->isFor(goal)) continue;
      if (action->taskCounter < 0 || action->taskCounter > goal.amount) return false;
      met += (goal.amount - action->taskCounter) * points[goal.taskType].number(0);
      goal.amount = action->taskCounter;
    }
    if (action->scores < 0 || action->scores > all || action->moves < 0 || action->moves > 3 * moves)
      return false;
    reached = std::max(reached, std::max<double>(met, action->scores) / all);
    if (time < reached * reached * reached * moves * timeOfMove) return false;
  }
  return reached >= leastReached;
}

void RecordedGames::store(const Value& form, const std::string& player, const Origin& origin) {
  const std::string& text = form["data"].text();
  if (form["is_valid"].text() != "1" || text.size() > longestRecord) return;
  auto record = parseJson(text);
  if (!record) return;
  RecordedGame game(*record);
  for (const auto& action : game.actions) action->time = std::clamp(action->time, 0, longestPause);
  if (!isOpponent(game)) return;
  int last = _database.value("SELECT max(id) FROM games").whole();
  add(std::max(last, lastOfPack) + 1, game, player, origin);
  // Of a level the newest 100 are kept: five of one address at most, and five of one hour, where each address
  // has one before any has a second.
  _database.run(
      "DELETE FROM games WHERE level = ?1 AND id > ?2 AND id NOT IN (SELECT id FROM "
      "(SELECT *, row_number() OVER (PARTITION BY hour ORDER BY ofAddress, id DESC) AS ofHour FROM "
      "(SELECT id, address, hour, row_number() OVER (PARTITION BY address ORDER BY id DESC) AS ofAddress "
      "FROM games WHERE level = ?1 AND id > ?2)) "
      "WHERE (address IS NULL OR ofAddress <= ?3) AND (hour IS NULL OR ofHour <= ?3) "
      "ORDER BY id DESC LIMIT ?4)",
      {game.levelId, lastOfPack, mostOfOrigin, mostOfLevel});
}

// By its number, else a game of a level that the player may see: a slow one in the first round, a quick one
// in the last. Of players with one address one game is among those to choose from.
Value RecordedGames::find(const Value& form) const {
  int level = number(form["setTourneyLevel"]), reached = number(form["max_level"]);
  auto games = _database.run("SELECT id FROM games WHERE id = ?", {number(form["record_id"])});
  if (games.empty())
    games = _database.run(
        "SELECT id FROM (SELECT id, time, max(random()) FROM games "
        "WHERE iif(?1 > 0, level = ?1, threshold BETWEEN 1 AND ?2) "
        "GROUP BY ifnull(address, id) ORDER BY random() LIMIT ?3) ORDER BY time DESC",
        {level, reached, mostToChooseFrom});
  if (games.empty()) return Value::map({{"status", false}});
  size_t round = size_t(std::clamp(number(form["round_num"]), 0, rounds - 1));
  size_t first = games.size() * round / rounds,
         end = std::max(games.size() * (round + 1) / rounds, first + 1);
  const Value& id = games[std::min(first + std::random_device()() % (end - first), games.size() - 1)][0];
  auto game = _database.run("SELECT level, actions FROM games WHERE id = ?", {id})[0];
  std::string answer = writeJson(Value::map({{"status", true}, {"recordId", id}, {"levelId", game[0]}}));
  answer.back() = ',';
  return (answer += "\"data\":") += game[1].text() + "}";  // it is JSON already
}

}  // namespace game
