#pragma once

#include <memory>
#include <string>

#include "platform/net/Http.h"

namespace game {

// The server that the game brings along, for whoever names no other one. In the page there is none: its
// server is the one that it came from.
class LocalServer {
 public:
  using Value = platform::Value;

  // Keeps its players in a folder below this one. Without a folder it forgets them, and answers without a
  // wire.
  explicit LocalServer(const std::string& folder);
  ~LocalServer();

  std::unique_ptr<platform::Http> makeHttp();
  Value settings() const;  // what the game has to know of it
  // What a page would hand over to the game: `known` is what the one before has handed over.
  Value openPage(const Value& known);

  // The settings of a server that runs by itself, when its folder is at hand.
  static Value settingsOf(const std::string& folder);

 private:
  struct Parts;
  std::unique_ptr<Parts> _parts;  // none when it can't be had: then the game is offline
};

}  // namespace game
