#include "core/service/ScriptCaller.h"

#include "platform/Machine.h"
#include "platform/base/Log.h"

using namespace platform;

namespace core {

void ScriptCaller::call(std::string url, Call<std::string_view> onComplete, Call<> onError, Value variables,
                        Method method) {
  auto owner = make<Owner>();  // lives as long as the request
  HttpRequest request;
  request.address = std::move(url);
  request.method = method;
  request.variables = std::move(variables);
  request.done = {*owner, [owner, onComplete](HttpReply& reply) { onComplete(reply.text()); }};
  request.failed = {*owner, [owner, onError](const HttpError& error) {
                      log(Level::warning, "http", "Unable to load URL: " + error.text);
                      onError();
                    }};
  machine().http->send(std::move(request));
}

}  // namespace core
