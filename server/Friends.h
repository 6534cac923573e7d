#pragma once

#include <set>
#include <string>
#include <vector>

#include "server/Database.h"
#include "server/Origin.h"
#include "server/Player.h"

namespace game {

// Whom a member meets as his friends. Nobody here can ask the social network, so those who play are brought
// together in circles, in the order of their first points; and who lives in the wood is everybody's friend.
// `origin` is that of whoever asks.
class Friends {
 public:
  using Value = platform::Value;
  using Ids = std::set<std::string, std::less<>>;

  // `scores`: what the levels ask for, by their numbers.
  Friends(Database& database, const Value& scores);
  void update(const Player& player, const Origin& origin);

  // As far as the game shows them: how far each one is, and where he is among the best.
  // Who hasn't played yet sees those whom he would join.
  std::vector<Player> of(const Player& player, const Origin& origin);
  int count(const Player& player, const Origin& origin);
  // To whom he may give something: nobody before he has joined them.
  Ids receivers(const Player& player);

 private:
  int circleOf(const std::string& player, const Origin& origin);
  int freeCircle(const Origin& origin);

  Database& _database;
  std::vector<std::pair<int, int>> _mostScores;  // that a level can bring, in their order
  int _firstWithRoom = 1;
};

}  // namespace game
