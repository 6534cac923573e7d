#include "main/LocalServer.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/net/Form.h"
#include "server/DirectHttp.h"
#include "server/GameServer.h"
#include "server/HttpServer.h"
#include "server/Pages.h"

using namespace platform;

namespace game {
namespace {

std::string below(const std::string& folder) { return folder.empty() ? folder : folder + "/server"; }

}  // namespace

struct LocalServer::Parts {
  std::unique_ptr<GameServer> service;
  Pages pages{*service, "assets"};
  std::unique_ptr<HttpServer> http;  // ends before the others do
};

LocalServer::LocalServer(const std::string& folder) {
  auto start = [&]() -> Result<void> {
    auto service = GameServer::open({.folder = below(folder)});
    if (!service) return Error{service.error()};
    _parts.reset(new Parts{std::move(*service)});
    if (folder.empty()) return {};
    // At the same port as the last time, if it's free: the game has stored that address.
    auto http = HttpServer::open(_parts->pages, 20000 + int(std::hash<std::string>()(folder) % 10000));
    if (!http) http = HttpServer::open(_parts->pages);
    if (!http) return Error{http.error()};
    _parts->http = std::move(*http);
    _parts->service->address = _parts->http->address();
    return {};
  };
  if (auto started = start(); !started) log(Level::error, "server", started.error());
}

LocalServer::~LocalServer() = default;

std::unique_ptr<Http> LocalServer::makeHttp() {
  if (_parts && !_parts->http) return std::make_unique<DirectHttp>(_parts->pages);
  if (_parts) _parts->http->runInThread();
  return platform::makeHttp();
}

Value LocalServer::settings() const {
  if (!_parts) return {};
  const std::string& address = _parts->service->address;
  Value settings =
      Value::map({{"API_HOST", address}, {"TOURNAMENT_HOST", address}, {"GRAPH_PATH", address + "/people"}});
  for (const auto& [name, value] : _parts->service->settings().entries()) settings.set(name, value);
  return settings;
}

Value LocalServer::openPage(const Value& known) {
  if (!_parts) return {};
  std::string form = writeForm(known);
  Reply reply = _parts->service->answer(
      {.method = "POST", .path = "/openPage", .body = Bytes(form.begin(), form.end())});
  auto page = parseJson(asText(reply.body));
  return page ? *page : Value();
}

Value LocalServer::settingsOf(const std::string& folder) { return GameServer::readSettings(below(folder)); }

}  // namespace game
