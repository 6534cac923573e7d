#pragma once

#include <string>

#include "core/vos/GenericVO.h"

namespace game {

// A friend's gift: a booster or a life.
class MessageVO : public core::GenericVO {
 public:
  std::string requestId;  // the social network's
  std::string gift;
  int quantity = 0;
  std::string targetName, targetId, senderName, senderId;
  bool accepted = false;

  void fields(Fields& f) override {
    f("requestId", requestId), f("gift", gift), f("quantity", quantity), f("targetName", targetName);
    f("targetId", targetId), f("senderName", senderName), f("senderId", senderId), f("accepted", accepted);
  }
};

}  // namespace game
