#pragma once

#include "server/Database.h"

namespace game {

// Who has won the most tournaments, today or ever, in a country or the whole world.
class Leaderboard {
 public:
  using Value = platform::Value;

  // Once for each file of players: indexes, so that an answer doesn't take longer when there are many.
  static void prepare(Database& database);

  Leaderboard(Database& database, int64_t now) : _database(database), _now(now) {}
  Value answer(const Value& question) const;                  // both as the game's panel knows them
  int placeOf(const std::string& player, int64_t day) const;  // in the whole world; 0: none

 private:
  Database& _database;
  int64_t _now;  // seconds since 1970
};

}  // namespace game
