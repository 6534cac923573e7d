#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/vos/GenericVO.h"

namespace game {

// The player. The lists by level have an entry at the level's number - 1 for each level that was played.
class UserVO : public core::GenericVO {
 public:
  template <class T>
  using ByLevel = std::map<int, T>;

  std::string userId, username, photoPath, country;
  int points = 0, xpLevel = 0;  // experience
  int coins = 0, cash = 0;
  int value = 0;  // carried for the server
  std::vector<int> chests;
  Value ratings;                           // true for each platform on which the game was rated
  int64_t currentTime = 0;                 // by the server's clock, in seconds; UserModel counts on
  ByLevel<int> highScores, levelStars;     // 0: played, but never won
  ByLevel<int> levelFails, closeAttempts;  // attempts that failed, and those that nearly made it
  ByLevel<int64_t> levelFirstAttempts, levelLastAttempts;  // seconds
  ByLevel<int> levelSessionAttempts;                       // failed ones, since the data was loaded
  ByLevel<std::string> levelRigMode;                       // since then

  // From the server's record, or from one that `toObject` has made.
  explicit UserVO(const Value& obj = {});
  Value toObject() const override;
  void fields(Fields& f) override;

  // A list's entry; 0 or empty without one.
  template <class T>
  static T at(const ByLevel<T>& list, int index) {
    auto found = list.find(index);
    return found == list.end() ? T{} : found->second;
  }
  int getLevelFails(int index) const { return at(levelFails, index); }
};

}  // namespace game
