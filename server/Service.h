#pragma once

#include <string>

#include "platform/assets/FileBytes.h"
#include "platform/base/Value.h"

namespace game {

struct Request {
  std::string method, path, query, type;  // the type is the body's
  platform::Bytes body;
  std::string accepts = {};  // ways of packing that the asker knows
  std::string cookies = {};
  std::string sender = {};  // his address, when somebody tells it
};

struct Reply {
  // A server that fails does so in many ways; tests ask for them.
  enum class Delivery { whole, half, none };

  int status = 200;
  std::string type = "text/plain; charset=utf-8";
  platform::Bytes body;
  Delivery delivery = Delivery::whole;
  double delay = 0;               // seconds
  std::string packing = {};       // of the body
  platform::FileBytes file = {};  // in place of a body: sent from where it lies
  std::string tag = {};           // changes when the file does
  std::string cookie = {};        // for the browser to keep
};

// What answers the requests that reach a server, over the network or not.
class Service {
 public:
  virtual ~Service() = default;
  virtual Reply answer(const Request& request) = 0;
};

}  // namespace game
