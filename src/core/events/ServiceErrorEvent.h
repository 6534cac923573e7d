#pragma once

#include "platform/base/Dispatcher.h"
#include "platform/base/Fields.h"

namespace core {

struct ServiceErrorEvent {
  static constexpr platform::EventType<ServiceErrorEvent> SERVICE_CALL_ERROR{"serviceCallError"};
  static constexpr platform::EventType<ServiceErrorEvent> SERVICE_CALL_RETRY_FAILURE{
      "serviceCallRetryFailure"};

  platform::Value error = nullptr;  // the server's fault or error reply, a text, or null

  void fields(platform::Fields& f) { f("error", error); }
};

}  // namespace core
