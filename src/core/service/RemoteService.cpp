#include "core/service/RemoteService.h"

#include "core/events/ServiceErrorEvent.h"
#include "core/utils/LogUtil.h"
#include "platform/base/Log.h"

using namespace platform;

namespace core {
namespace {

Value header() {
  Value header = Value::map();
  if (!RemoteService::USERNAME.empty()) header.set("userId", RemoteService::USERNAME);
  if (!RemoteService::PASSWORD.empty()) header.set("password", RemoteService::PASSWORD);
  header.set("isGuest", RemoteService::GUEST_GETTER && RemoteService::GUEST_GETTER());
  return header;
}

void announce(const Value& error) {
  if (auto dispatcher = RemoteService::GLOBAL_ERROR_DISPATCHER)
    dispatcher->send(ServiceErrorEvent::SERVICE_CALL_ERROR, {error});
}

}  // namespace

void RemoteService::made() {
  Owner::made();
  _connection = make<RemoteConnection>();
  _connection->onNotice({*this, [this](const RemoteNotice& notice) { onNotice(notice); }});
}

void RemoteService::onDispose() {
  _connection->dispose();
  _lastCallToken = nullptr;
}

AsyncToken::Pointer RemoteService::send(std::string_view method, Value arguments) {
  if (!arguments.size()) arguments.push(nullptr);
  log(Level::debug, "remote", "call: " + std::string(method) + " | " + LogUtil::dump(arguments));
  auto token = std::make_shared<AsyncToken>();
  _lastCallToken = token;
  _connection->gateway(SERVICES_GATEWAY);
  _connection->header(HEADER_NAME, header());
  _connection->call(_service + "." + std::string(method), std::move(arguments),
                    {*this, [this, token](const Value& value) { onResult(token, value); }},
                    {*this, [this, token](const Value& info) { onFault(token, info); }});
  return token;
}

void RemoteService::onResult(const AsyncToken::Pointer& token, const Value& value) {
  if (value.isMap() && value["status"] == "error") return onFault(token, value);
  _lastCallToken = nullptr;
  token->applyResult(value);
}

void RemoteService::onFault(const AsyncToken::Pointer& token, const Value& info) {
  _lastCallToken = nullptr;
  announce(info);
  token->applyFault(info);
}

// A failure of the network doesn't say which call it is about; it counts for the latest one.
void RemoteService::onNotice(const RemoteNotice& notice) {
  Value info = nullptr;
  switch (notice.kind) {
    case RemoteNotice::Kind::status:
      if (notice.text.empty() || notice.text == RemoteNotice::CONNECTED ||
          notice.text == RemoteNotice::CLOSED || notice.text == RemoteNotice::NETWORK_CHANGED)
        return;
      info = notice.text;
      log(Level::warning, "remote", "Service NetStatus Error: " + notice.text);
      break;
    case RemoteNotice::Kind::security:
      info = notice.text;
      log(Level::warning, "remote", "Service Security Error: " + notice.text);
      break;
    case RemoteNotice::Kind::async:
      log(Level::warning, "remote", "Service Async Error: " + notice.text);
      break;
    case RemoteNotice::Kind::io: log(Level::warning, "remote", "Service IO Error: " + notice.text); break;
  }
  auto token = _lastCallToken;
  announce(info);
  if (token) token->applyFault(info);
}

}  // namespace core
