#pragma once

#include <map>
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
  Friends(Database& database, Value scores) : _database(database), _scores(std::move(scores)) {}
  void prepare();            // once for each file of players
  void hear(Origin origin);  // of whoever asks from now on
  void forget();             // what may not have come to the disk
  void update(const Player& player);

  // As the game reads them, but for what depends on who asks: he writes that into them, and nobody keeps it.
  // Who hasn't played yet sees those whom he would join.
  std::vector<Value> of(const Player& player);
  // Those whom he may give something: none before he has joined them.
  std::vector<std::string> among(const Player& player, const Value& ids);

 private:
  using Circle = std::map<std::string, Value, std::less<>>;  // what others see of them, by their ids
  int circleOf(const std::string& player);
  int freeCircle();
  const Circle& read(int number);
  Value keep(const Player& player);  // as others see him

  Database& _database;
  Value _scores;
  std::map<int, Circle> _known;  // those that have been asked for lately
  int _firstWithRoom = 1;
  Origin _origin;
  std::map<std::string, int> _asked;  // by the present request
};

}  // namespace game
