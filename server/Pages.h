#pragma once

#include "platform/storage/Folder.h"
#include "server/Service.h"

namespace game {

// Hands out the web page and the game's assets; all other requests go on to the game's server.
class Pages : public Service {
 public:
  // `assets` are the phone's. They also stand in for those that the page's folder lacks.
  Pages(Service& game, std::string assets, std::string page = {})
      : _game(game), _assets(std::move(assets)), _page(std::move(page)) {}
  Reply answer(const Request& request) override;

 private:
  // False when the file is in neither folder.
  bool find(const std::string& path, Reply& reply) const;

  Service& _game;
  platform::Folder _assets, _page;
};

}  // namespace game
