#pragma once

#include <string>
#include <string_view>

#include "core/service/AsyncToken.h"
#include "platform/base/Dispatcher.h"
#include "platform/net/RemoteConnection.h"

namespace core {

// Calls one service of the game's server:
//   _service = make<RemoteService>("DailyBonusService");
//   AsyncToken::watch(_service->call("spin", paid), {*this, [this](const Value& prize) { onPrize(prize); }});
// Whatever goes wrong is first announced on the global dispatcher, then to the call's fault handlers.
// Disposing it ends the connection: no answer comes any more.
class RemoteService : public platform::Owner {
 public:
  static constexpr std::string_view HEADER_NAME = "userData";
  // Read at each call: a login changes them.
  inline static std::string SERVICES_GATEWAY, USERNAME, PASSWORD;
  inline static platform::Dispatcher* GLOBAL_ERROR_DISPATCHER = nullptr;
  inline static bool (*GUEST_GETTER)() = nullptr;  // whether the user is a registered guest

  explicit RemoteService(std::string service) : _service(std::move(service)) {}

  // The answer always comes later.
  template <class... A>
  AsyncToken::Pointer call(std::string_view method, const A&... arguments) {
    return send(method, platform::Value::list({platform::Value(arguments)...}));
  }

 protected:
  void made() override;
  void onDispose() override;

 private:
  AsyncToken::Pointer send(std::string_view method, platform::Value arguments);
  void onResult(const AsyncToken::Pointer& token, const platform::Value& value);
  void onFault(const AsyncToken::Pointer& token, const platform::Value& info);
  void onNotice(const platform::RemoteNotice& notice);

  std::string _service;
  std::shared_ptr<platform::RemoteConnection> _connection;
  AsyncToken::Pointer _lastCallToken;  // of the latest call, until any answer arrives
};

}  // namespace core
