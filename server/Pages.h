#pragma once

#include <optional>

#include "platform/storage/Folder.h"
#include "server/Service.h"

namespace game {

// Hands out the game's assets, and the web page when it's told its folder; all other requests go on to the
// game's server.
class Pages : public Service {
 public:
  Pages(Service& game, std::string assets) : _game(game), _assets(std::move(assets)) {}
  Pages(Service& game, std::string assets, std::string page) : Pages(game, std::move(assets)) {
    _page.emplace(std::move(page));
  }
  Reply answer(const Request& request) override;

 private:
  Service& _game;
  platform::Folder _assets;
  std::optional<platform::Folder> _page;
};

}  // namespace game
