#pragma once

#include "server/Database.h"

namespace game {

// Games of tournament levels as players have recorded them. Others meet them as their opponents.
class RecordedGames {
 public:
  using Value = platform::Value;

  // Begins with those of the game's own pack: a list in this file.
  RecordedGames(Database& database, const std::string& file);

  void store(const Value& form);        // what the game sends after a level
  Value find(const Value& form) const;  // what it wants to play against; {status: false} when there is none

 private:
  void add(const Value& record, const Value& id);

  Database& _database;
};

}  // namespace game
