#include "server/Leaderboard.h"

#include "platform/base/Json.h"
#include "server/Residents.h"

using platform::Value;

namespace game {
namespace {

constexpr int best = 50, beside = 4;  // places

// ?1: the day, or 0 for all time; ?2: a country, or nothing; ?3: the player; ?4: the residents.
const std::string ranks = R"(
  WITH members AS (
    SELECT id, json_extract(record, '$.username') AS name, json_extract(record, '$.photoPath') AS photo,
      json_extract(record, '$.country') AS country, CASE
        WHEN ?1 = 0 THEN json_extract(record, '$.tournaments.wins')
        WHEN json_extract(record, '$.tournaments.lastWinDay') = ?1
        THEN json_extract(record, '$.tournaments.winsThatDay') ELSE 0 END AS wins
    FROM players WHERE isGuest = 0
    UNION ALL SELECT json_extract(value, '$[0]'), json_extract(value, '$[1]'), '',
      json_extract(value, '$[2]'), json_extract(value, '$[3]') FROM json_each(?4)),
  ranks AS (
    SELECT id, name, photo, country, wins, row_number() OVER (ORDER BY wins DESC, id) AS place
    FROM members WHERE wins > 0 AND (?2 = '' OR country = ?2)),
  own AS (SELECT coalesce((SELECT place FROM ranks WHERE id = ?3), (SELECT count(*) + 1 FROM ranks)) AS place)
  SELECT id, name, photo, country, wins, ranks.place, own.place FROM ranks, own WHERE )";

// They win up to three a day.
std::string residentsAt(int64_t day) {
  Value list = Value::list();
  for (const Resident& each : residents)
    list.push(Value::list({each.id, each.name, each.country, day ? (each.wins + day) % 4 : each.wins}));
  return platform::writeJson(list);
}

}  // namespace

int Leaderboard::placeOf(const std::string& player, int64_t day) const {
  auto rows = _database.run((ranks + "id = ?3").c_str(), {day, "", player, residentsAt(day)});
  return rows.empty() ? 0 : rows[0][5].whole();
}

Value Leaderboard::answer(const Value& question) const {
  int64_t day = question["period"] == "daily" ? _now / 86400 : 0;
  std::string country = question["modifier"] == "country" ? question["country"].text() : "";
  const std::string& player = question["uid"].text();
  std::string others = residentsAt(day);
  auto list = [&](const std::string& which) {
    Value users = Value::list();
    for (const auto& row : _database.run((ranks + which).c_str(), {day, country, player, others}))
      users.push(Value::map({{"userId", row[0]},
                             {"userName", row[1]},
                             {"photo", row[2]},
                             {"country", row[3]},
                             {"wins", row[4]},
                             {"coins", 0},
                             {"place", row[5]}}));
    return users;
  };
  std::string range = std::to_string(beside), most = std::to_string(best);
  Value own = list("id = ?3");
  return Value::map({{"leaderboard", list("ranks.place <= " + most + " ORDER BY ranks.place")},
                     {"user_data", own.size() ? own[0] : Value(false)},
                     {"user_minus", list("ranks.place < own.place AND ranks.place >= own.place - " + range +
                                         " AND ranks.place > " + most)},
                     {"user_plus", list("ranks.place > own.place AND ranks.place <= own.place + " + range +
                                        " AND ranks.place > " + most)},
                     {"user_rank", own.size() ? own[0]["place"] : Value(0)}});
}

}  // namespace game
