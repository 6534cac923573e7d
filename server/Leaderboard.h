#pragma once

#include "server/Database.h"
#include "server/Player.h"

namespace game {

// Who has won the most tournaments, today or ever, in a country or the whole world.
class Leaderboard {
 public:
  using Value = platform::Value;

  static void update(Database& database, const Player& player);

  Leaderboard(Database& database, int64_t now) : _database(database), _now(now) {}
  // `question` and answer have the form that the game's panel knows. `asking`: whose own place is told.
  Value answer(const Value& question, const Player* asking) const;
  int placeOf(const Player& player, int64_t day) const;  // in the whole world; 0: none

 private:
  Database& _database;
  int64_t _now;  // seconds since 1970
};

}  // namespace game
