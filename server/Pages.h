#pragma once

#include "platform/storage/Folder.h"
#include "server/Service.h"

namespace game {

// Hands out the web page and the game's assets; all other requests go on to the game's server.
class Pages : public Service {
 public:
  Pages(Service& game, std::string page, std::string assets)
      : _game(game), _page(std::move(page)), _assets(std::move(assets)) {}
  Reply answer(const Request& request) override;

 private:
  Service& _game;
  platform::Folder _page, _assets;
};

}  // namespace game
