#pragma once

#include <string>
#include <string_view>

#include "platform/base/Owner.h"
#include "platform/net/Http.h"

namespace core {

// Plain HTTP requests: whatever isn't a remote call.
class ScriptCaller {
 public:
  using Method = platform::HttpRequest::Method;

  // Sends one request, once. Exactly one of the two functions runs, later; the variables' values go as texts.
  static void call(std::string url, platform::Call<std::string_view> onComplete = {},
                   platform::Call<> onError = {}, platform::Value variables = {},
                   Method method = Method::post);
};

}  // namespace core
