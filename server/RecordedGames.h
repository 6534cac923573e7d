#pragma once

#include "model/vos/RecordedGame.h"
#include "server/Database.h"
#include "server/Origin.h"

namespace game {

// Games of tournament levels as players have recorded them, one of each player's at each level. Others meet
// them as their opponents: so they are kept as the game reads them, and there is none that nobody can have
// played.
class RecordedGames {
 public:
  using Value = platform::Value;

  // `tables` holds the "DUELS" by their numbers, and their "TSCORING".
  RecordedGames(Database& database, const Value& tables) : _database(database), _tables(tables) {}
  // Begins with those of the game's own pack: a list in this file. False when they can't be kept.
  bool prepare(const std::string& file);

  void store(const Value& form, const std::string& player, const Origin& origin);  // what the game sends
  Value find(const Value& form) const;  // what it wants to play against; {status: false} when there is none

 private:
  void add(int id, const RecordedGame& game, const Value& player = nullptr, const Origin& origin = {});
  void forgetImpossible();
  std::optional<double> reached(const RecordedGame& game) const;  // as the game finds it

  Database& _database;
  const Value& _tables;
};

}  // namespace game
