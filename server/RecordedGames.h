#pragma once

#include "server/Database.h"

namespace game {

// Games of tournament levels as players have recorded them. Others meet them as their opponents, so there is
// one of each player's at each level, and none that nobody can have played.
class RecordedGames {
 public:
  using Value = platform::Value;

  // Begins with those of the game's own pack: a list in this file. `levels` tells by their numbers the most
  // "points", the least "time" (milliseconds) that these take, and the "threshold": who has passed that level
  // of the map may play.
  RecordedGames(Database& database, const std::string& file, Value levels);

  void store(const Value& form, const std::string& player);  // what the game sends after a level
  Value find(const Value& form) const;  // what it wants to play against; {status: false} when there is none

 private:
  void add(const Value& record, const Value& id, const Value& player);
  bool isPossible(const Value& record) const;

  Database& _database;
  Value _levels;
};

}  // namespace game
