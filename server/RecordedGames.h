#pragma once

#include "model/vos/RecordedGame.h"
#include "server/Database.h"
#include "server/Origin.h"

namespace game {

// Games of tournament levels as players have recorded them, one of each player's at each level. Others meet
// them as their opponents, so those that nobody can have played are refused.
class RecordedGames {
 public:
  using Value = platform::Value;

  // `tables`: the levels ("DUELS") by their numbers, and what their goals bring ("TSCORING").
  RecordedGames(Database& database, const Value& tables) : _database(database), _tables(tables) {}
  // Takes in the pack's own games: a list in this file. False when the database can't keep them.
  bool prepare(const std::string& file);

  void store(const Value& form, const std::string& player, const Origin& origin);  // what the game sends
  Value find(const Value& form) const;  // what it wants to play against; {status: false} when there is none

 private:
  void add(int id, const RecordedGame& game, const Value& player = nullptr, const Origin& origin = {});
  bool isOpponent(const RecordedGame& game) const;  // played by somebody, and not idly

  Database& _database;
  const Value& _tables;
};

}  // namespace game
