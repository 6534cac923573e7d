#pragma once

#include <memory>
#include <string>

#include "platform/net/Http.h"

namespace game {

// The server that a desktop's game brings along, unless it is started with another one's address. The web
// page has none: it asks the server that it came from.
class LocalServer {
 public:
  using Value = platform::Value;

  // Keeps its players below this folder. Without a folder it forgets them at the end, and needs no port.
  explicit LocalServer(const std::string& folder);
  ~LocalServer();

  std::unique_ptr<platform::Http> makeHttp();
  Value settings() const;  // what the game has to know of it
  // What the web page would hand over to the game. `known`: what it handed over at the last visit.
  Value openPage(const Value& known);

  // Of another server on this machine, by its folder.
  static Value settingsOf(const std::string& folder);

 private:
  struct Parts;
  std::unique_ptr<Parts> _parts;  // null when the server couldn't start: the game is offline then
};

}  // namespace game
