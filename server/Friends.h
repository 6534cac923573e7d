#pragma once

#include <set>
#include <string>
#include <vector>

#include "server/Database.h"
#include "server/Origin.h"
#include "server/Player.h"

namespace game {

// Whom a member of the social network meets as his friends. The server can't ask the network, so it brings
// members together in circles of 50, in the order of their first points. The residents (Residents.h) are
// every member's friends. `origin` is where the present request comes from.
class Friends {
 public:
  using Value = platform::Value;
  using Ids = std::set<std::string, std::less<>>;

  // `scores`: what the levels ask for, by the levels' numbers.
  Friends(Database& database, const Value& scores);
  void update(const Player& player, const Origin& origin);

  // Each friend with the results that the game shows: of his furthest level, and of the levels where he is
  // among the five best friends. A player without points sees the circle that he will join.
  std::vector<Player> of(const Player& player, const Origin& origin);
  int count(const Player& player, const Origin& origin);
  // The friends to whom he may give something. A player without points has none.
  Ids receivers(const Player& player);

 private:
  int circleOf(const std::string& player, const Origin& origin);
  int freeCircle(const Origin& origin);

  Database& _database;
  std::vector<std::pair<int, int>> _mostScores;  // each level, and the highest score that counts there
  int _firstWithRoom = 1;
};

}  // namespace game
