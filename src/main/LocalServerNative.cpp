#include "main/LocalServer.h"
#include "server/AnswerTable.h"
#include "server/DirectHttp.h"

using namespace platform;

namespace game {
namespace {

class LocalServer : public Http {
 public:
  explicit LocalServer(bool isWeb) {
    Value account = Value::map({{"userId", "1"}, {"servicesHash", "local"}, {"locale", "en"}});
    account.set("gameServers", Value::list({"http://local/gateway"}));
    _answers.set("/initMobi", {{account}});
    _answers.set("/initMobiGuest", {{account}});
    if (isWeb) _answers.set("InitService.initGame", {{Value::map({{"userData", Value::map()}})}});
    _answers.set("CallsService.processCalls", {{Value::map({{"status", "ok"}})}});
  }
  void send(HttpRequest request) override { _wire.send(std::move(request)); }
  void poll() override { _wire.poll(); }

 private:
  AnswerTable _answers;
  DirectHttp _wire{_answers};
};

}  // namespace

std::unique_ptr<Http> makeLocalServer(bool isWeb) { return std::make_unique<LocalServer>(isWeb); }

}  // namespace game
