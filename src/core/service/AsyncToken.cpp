#include "core/service/AsyncToken.h"

namespace core {

AsyncToken::Pointer AsyncToken::watch(Pointer token, Handler onResponse, Handler onError) {
  token->addResponder({std::move(onResponse), std::move(onError)});
  return token;
}

AsyncToken::Pointer AsyncToken::multiWatch(Pointer token, const std::vector<Handler>& onResponses,
                                           const std::vector<Handler>& onErrors) {
  for (size_t i = 0; i < onResponses.size(); ++i)
    token->addResponder({onResponses[i], i < onErrors.size() ? onErrors[i] : Handler()});
  return token;
}

// The list may grow while it is walked.
void AsyncToken::applyResult(const platform::Value& value) {
  setResult(value);
  for (size_t i = 0; i < _responders.size(); ++i) _responders[i].result(value);
}

void AsyncToken::applyFault(const platform::Value& info) {
  for (size_t i = 0; i < _responders.size(); ++i) _responders[i].fault(info);
}

}  // namespace core
