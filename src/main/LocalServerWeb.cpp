#include "main/LocalServer.h"

namespace game {

// The page's server is the one that it came from.
std::unique_ptr<platform::Http> makeLocalServer(bool) { return platform::makeHttp(); }

}  // namespace game
