#pragma once

#include <string>

#include "model/vos/UserVO.h"
#include "util/ReadableName.h"

namespace game {

// A friend from the social network, or the player among them.
class FriendVO : public core::GenericVO {
 public:
  std::string userId, username, photoPath;
  int xpLevel = 0;
  UserVO::ByLevel<int> highScores, levelStars;  // by level, as the player's own
  int sendLifeCooldown = 0;                     // seconds until another life may be sent; 0 and below: now
  bool invitationSent = false;

  explicit FriendVO(const Value& obj = {}) {
    fromObject(obj);
    username = readableName(username);
    UserVO results(obj);
    highScores = results.highScores, levelStars = results.levelStars;
  }
  void fields(Fields& f) override {
    f("userId", userId), f("username", username), f("photoPath", photoPath), f("xpLevel", xpLevel);
    f("sendLifeCooldown", sendLifeCooldown), f("invitationSent", invitationSent);
  }

  int getBestScore(int levelNo) const { return UserVO::at(highScores, levelNo - 1); }
};

}  // namespace game
