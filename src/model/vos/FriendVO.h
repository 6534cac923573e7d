#pragma once

#include <string>
#include <vector>

#include "core/vos/GenericVO.h"

namespace game {

// A friend from the social network.
class FriendVO : public core::GenericVO {
 public:
  std::string userId, username, photoPath;
  std::vector<int> highScores;  // one for each level that was played

  explicit FriendVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override {
    f("userId", userId), f("username", username), f("photoPath", photoPath), f("highScores", highScores);
  }
};

}  // namespace game
