#pragma once

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/ScreensManager.h"
#include "core/service/ServerQueue.h"
#include "platform/base/Json.h"
#include "platform/net/Form.h"
#include "server/GameServer.h"
#include "tests/support/StartWorld.h"
#include "tests/support/Trouble.h"

// The whole program and the real server. `trouble` loses and damages what goes between them.
class ServedWorld : public StartWorld {
 protected:
  explicit ServedWorld(bool isMobile = true) : StartWorld(isMobile) {
    platform::machine().http = way.get();
    gameServer->address = "http://wood.example";
    game::SetupMap::configure(gameServer->settings());
  }

  void TearDown() override {
    way = nullptr;  // drops the answers that are still under way
    StartWorld::TearDown();
  }

  // Kills the program if it runs, starts it again on the same device, and goes past its first screen.
  void enter() {
    start();
    waitFor("startScreen");
    waitFor([&] { return screen() != "startScreen" || isShown("startGameButton"); }, 60);
    if (screen() == "startScreen") press("startGameButton");
    seconds(1);
    if (isShown("selectButton")) press("selectButton");  // a language, at the first start
    waitFor([&] { return screen() != "startScreen"; });
  }
  // What web/page.js does before it starts the program.
  void openPage() {
    std::string form = platform::writeForm(switches);
    game::Reply reply =
        gameServer->answer({.method = "POST", .path = "/openPage", .body = {form.begin(), form.end()}});
    switches = *platform::parseJson(platform::asText(reply.body));
  }
  // An endless one, up to the step that brings its first gift. It has a countdown while the map still has a
  // level; the player sees it after the next start.
  static void startSet() {
    core::ServerQueue& queue = game::Context::serverQueue();
    queue.enqueueCall("EndGameService", "startEndGame", {5, 15});
    for (int step = 1; step < 5; ++step)
      queue.enqueueCall("EndGameService", "completeEndGame", {step, nullptr, false});
  }
  std::string screen() { return game::Context::screensManager().currentScreenName(); }
  bool isShown(const char* name) {
    const platform::Node* found = root().find(name);
    return found && found->visible();
  }

  std::unique_ptr<game::GameServer> gameServer = open();
  game::Trouble trouble{*gameServer};
  std::unique_ptr<game::DirectHttp> way = std::make_unique<game::DirectHttp>(trouble);

 private:
  static std::unique_ptr<game::GameServer> open() {
    auto opened =
        game::GameServer::open({.now = [] { return platform::machine().clock.sinceEpoch() / 1000; }});
    if (!opened) throw std::runtime_error(opened.error());
    return std::move(*opened);
  }
};
