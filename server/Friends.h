#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "server/Database.h"
#include "server/Origin.h"
#include "server/Player.h"

namespace game {

// Whom a member meets as his friends. Nobody here can ask the social network, so those who play are brought
// together in circles, in the order of their first points; and who lives in the wood is everybody's friend.
class Friends {
 public:
  using Value = platform::Value;

  // `scores`: what the levels ask for, by their numbers.
  Friends(Database& database, const Value& scores);
  void hear(Origin origin);  // of whoever asks from now on
  void update(const Player& player);

  // As far as the game shows them: how far each one is, and where he is among the best.
  // Who hasn't played yet sees those whom he would join.
  std::vector<Player> of(const Player& player);
  size_t count(const Player& player) { return idsOf(player).size(); }
  // Those whom he may give something: none before he has joined them.
  std::set<std::string> among(const Player& player, const Value& ids);

 private:
  using Ids = std::set<std::string, std::less<>>;
  int circleOf(const std::string& player);
  int freeCircle();
  const Ids& idsOf(const Player& player);
  void keep(const Player& player);  // as others see him

  Database& _database;
  std::vector<std::pair<int, int>> _mostScores;  // that a level can bring, in their order
  int _firstWithRoom = 1;
  Origin _origin;
  // By the present request.
  std::map<std::string, int> _circles;
  std::map<std::string, Ids> _ids;
};

}  // namespace game
