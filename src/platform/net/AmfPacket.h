#pragma once

#include <span>
#include <string>
#include <vector>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

// What goes over the wire for remote calls, in both directions: headers and messages, each with one value.
struct AmfPacket {
  struct Header {
    std::string name;
    bool mustUnderstand = false;
    Value value;
  };
  // A call goes to "Service.method" and says where its answer is wanted ("/1"); the answer goes to
  // "/1/onResult" or "/1/onStatus". The value of a call is the list of its arguments.
  struct Message {
    std::string target, answerTo;
    Value value;
  };
  std::vector<Header> headers;
  std::vector<Message> messages;
};

Result<AmfPacket> readAmfPacket(std::span<const uint8_t> data);
Bytes writeAmfPacket(const AmfPacket& packet);

}  // namespace platform
