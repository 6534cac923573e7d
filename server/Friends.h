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
  struct Friend {
    std::string id;
    Value data;  // as the game reads it
  };

  // `scores`: what the levels ask for, by their numbers.
  Friends(Database& database, Value scores) : _database(database), _scores(std::move(scores)) {}
  void prepare();                                        // once for each file of players
  void forget() { _known.clear(), _firstWithRoom = 1; }  // what may not have come to the disk

  void update(const Player& player, const Origin& origin);
  // Who hasn't played yet sees those whom he would join.
  std::vector<Friend> of(const Player& player, const Origin& origin);
  std::vector<std::string> among(const Player& player, const Origin& origin, const Value& ids);

 private:
  using Circle = std::vector<Friend>;
  int circleOf(const std::string& player);  // 0: none
  int circleFor(const Origin& origin);
  const Circle& read(int number);

  Database& _database;
  Value _scores;
  std::map<int, Circle> _known;  // those that have been asked for lately
  int _firstWithRoom = 1;
};

}  // namespace game
