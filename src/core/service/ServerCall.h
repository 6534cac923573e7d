#pragma once

#include <string>

#include "platform/base/Fields.h"

namespace core {

// A change of the player's that the server has yet to learn of. It is saved and sent in this form.
struct ServerCall {
  std::string service, method;
  platform::Value params = platform::Value::list();
  bool pendingAnswer = false;  // it has been sent
  std::string id;              // by this the server knows a call that arrives twice
  int64_t made = 0;            // milliseconds since 1970, by the device's clock

  void fields(platform::Fields& f) {
    f("service", service);
    f("method", method);
    f("params", params);
    f("pendingAnswer", pendingAnswer);
    f("id", id);
    f("made", made);
  }
};

}  // namespace core
