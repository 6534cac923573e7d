#pragma once

#include "view/friends/FriendItem.h"

namespace game {

// A friend to invite, or to send a gift.
class InviteFriendItem : public FriendItem {
 public:
  explicit InviteFriendItem(std::shared_ptr<FriendVO> person)
      : FriendItem(std::move(person), "InviteFriendItem") {}

 protected:
  void made() override {
    FriendItem::made();
    parts.text("txtName", username());
  }
};

}  // namespace game
