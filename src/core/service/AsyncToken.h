#pragma once

#include <memory>
#include <vector>

#include "core/service/Responder.h"

namespace core {

// Stands for a remote call that is under way. Whoever holds it adds what is to happen with the answer; the
// responders run in the order in which they were added. A network failure counts for the latest call of a
// service, whose answer may still come: then both handlers run.
class AsyncToken {
 public:
  using Handler = platform::Call<const platform::Value&>;
  using Pointer = std::shared_ptr<AsyncToken>;

  // Both give back the token. Handlers of the same place in the two lists belong together; results may be
  // missing, and surplus faults are ignored.
  static Pointer watch(Pointer token, Handler onResponse, Handler onError = {});
  static Pointer multiWatch(Pointer token, const std::vector<Handler>& onResponses,
                            const std::vector<Handler>& onErrors = {});

  void addResponder(Responder responder) { _responders.push_back(std::move(responder)); }
  bool hasResponder() const { return !_responders.empty(); }
  const std::vector<Responder>& responders() const { return _responders; }

  const platform::Value& result() const { return _result; }  // undefined until there is one
  void setResult(platform::Value value) { _result = std::move(value); }
  void applyResult(const platform::Value& value);
  void applyFault(const platform::Value& info);

 private:
  std::vector<Responder> _responders;
  platform::Value _result;
};

}  // namespace core
