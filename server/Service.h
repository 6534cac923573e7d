#pragma once

#include <string>

#include "platform/assets/FileBytes.h"
#include "platform/base/Value.h"

namespace game {

struct Request {
  std::string method, path, query, type;  // the type is the body's
  platform::Bytes body;
  std::string accepts = {};  // "gzip, br": how the answer may be packed
  std::string cookies = {};
  std::string sender = {};  // the visitor's address, when a web server tells it
};

struct Reply {
  int status = 200;
  std::string type = "text/plain; charset=utf-8";
  platform::Bytes body;
  std::string packing = {};       // of the body
  platform::FileBytes file = {};  // in place of a body
  std::string cookie = {};        // for the browser to keep
  double delay = 0;               // seconds that DirectHttp waits: tests are answered late, or never
};

// What answers the requests that reach a server, over the network or not.
class Service {
 public:
  virtual ~Service() = default;
  virtual Reply answer(const Request& request) = 0;
};

}  // namespace game
