#include "main/LocalServer.h"

namespace game {

struct LocalServer::Parts {};

LocalServer::LocalServer(const std::string&) {}
LocalServer::~LocalServer() = default;
std::unique_ptr<platform::Http> LocalServer::makeHttp() { return platform::makeHttp(); }
platform::Value LocalServer::settings() const { return {}; }
platform::Value LocalServer::openPage(const Value&) { return {}; }
platform::Value LocalServer::settingsOf(const std::string&) { return {}; }

}  // namespace game
