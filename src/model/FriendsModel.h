#pragma once

#include <memory>
#include <vector>

#include "model/vos/FriendVO.h"
#include "platform/base/Owner.h"

namespace game {

class FriendsModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using Friends = std::vector<std::shared_ptr<FriendVO>>;

  void loadGameFriends(const Value& list);
  void registerFacebookFriends(const Value& list);
  const Friends& invitedFriends() const { return _invitedFriends; }  // who don't play yet
  Friends getLevelFriends(int levelNo) const;  // whose furthest level it is, the best first

 private:
  Friends _gameFriends, _invitedFriends;
};

}  // namespace game
