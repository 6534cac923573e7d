#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/base/Owner.h"
#include "platform/base/Value.h"

namespace platform {

struct HttpReply {
  Bytes body;
  std::string_view text() const { return asText(body); }
};

struct HttpError {
  enum class Kind {
    status,    // the server answered, but with an error; `code` says which
    security,  // the address isn't allowed, or the server can't prove who it is
    io,        // no connection, no answer in time, an answer that broke off or grew too large
  };
  Kind kind = Kind::io;
  int code = 0;
  std::string text;  // without the address, which may hold secrets
};

struct HttpRequest {
  enum class Method { post, get };

  std::string address;  // http or https
  Method method = Method::post;
  Value variables;  // a map: the form that is posted, or added to the address's query
  Bytes body;       // posted as it is, when it has a type; there are no variables then
  std::string bodyType;
  double timeLimit = 15;  // seconds for the whole request: players wait for some answers
  size_t mostBytes = size_t(64) << 20;

  // Exactly one of them runs, always later, from `poll`. The reply may be taken over.
  Call<HttpReply&> done;
  Call<const HttpError&> failed;
};

// The way to every server. Each request goes out once, at once: there is no queue and no repetition.
class Http {
 public:
  virtual ~Http() = default;
  virtual void send(HttpRequest request) = 0;
  virtual void poll() = 0;  // once a pass of the main loop
};

// The real one of this build.
std::unique_ptr<Http> makeHttp();

}  // namespace platform
