#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "core/vos/GenericVO.h"

namespace game {

// The player. Lists by level hold what is known, at the level's number - 1.
class UserVO : public core::GenericVO {
 public:
  template <class T>
  using ByLevel = std::map<int, T>;

  std::string userId, username, country, photoPath;
  int coins = 0, cash = 0;
  int64_t currentTime = 0;  // the server's, in seconds; it goes on by itself
  ByLevel<int> levelStars, highScores, levelFails, closeAttempts;
  ByLevel<int64_t> levelFirstAttempts, levelLastAttempts;  // seconds
  ByLevel<int> levelSessionAttempts;                       // failed since the data was loaded
  ByLevel<std::string> levelRigMode;                       // since then, too

  // What a list holds at a level's number - 1; nothing known is 0 or empty.
  template <class T>
  static T at(const ByLevel<T>& list, int index) {
    auto found = list.find(index);
    return found == list.end() ? T{} : found->second;
  }

  void fields(Fields& f) override;
};

}  // namespace game
