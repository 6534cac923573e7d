#pragma once

#include "view/friends/FriendItem.h"

namespace game {

// A friend who can be sent a life, or has got one and has to wait for the next.
class SendLifeItem : public FriendItem {
 public:
  explicit SendLifeItem(std::shared_ptr<FriendVO> person);

 protected:
  void made() override;
};

}  // namespace game
