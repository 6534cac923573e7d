#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/ScreensManager.h"
#include "core/managers/StorageManager.h"
#include "model/GameModel.h"
#include "model/UserModel.h"
#include "server/GameServer.h"
#include "server/Trouble.h"
#include "tests/support/StartWorld.h"

using namespace game;
using namespace platform;
using Kind = Trouble::Kind;

namespace {

// The whole program and the real server, with whatever may happen between them.
class StartTest : public StartWorld {
 protected:
  explicit StartTest(bool isMobile = true) : StartWorld(isMobile) {
    machine().http = &way;
    gameServer->address = "http://wood.example";
    SetupMap::configure(gameServer->settings());
  }

  void play() {
    waitFor("startScreen");
    waitFor([&] { return screen() != "startScreen" || isShown("startGameButton"); }, 70);
    if (screen() == "startScreen") press("startGameButton");
    waitFor("gameScreen", 70);
    waitFor([] { return Context::gameModel().playing; });
  }
  void win() {
    Context::gameModel().debugWin();
    seconds(3);
  }
  bool isShown(const char* name) {
    const Node* found = root().find(name);
    return found && found->visible();
  }
  std::string screen() { return Context::screensManager().currentScreenName(); }
  static Value waiting() { return Context::storageManager().userData()["callsQueue"]; }

  std::unique_ptr<GameServer> gameServer = open();
  Trouble trouble{*gameServer};
  DirectHttp way{trouble};

 private:
  static std::unique_ptr<GameServer> open() {
    auto opened = GameServer::open({.now = [] { return machine().clock.sinceEpoch() / 1000; }});
    if (!opened) throw std::runtime_error(opened.error());
    return std::move(*opened);
  }
};

}  // namespace

TEST_F(StartTest, ANewPhoneGetsAnIdentityAndGoesOnWhereItWas) {
  start();
  play();
  std::string player = Context::userModel().userId();
  EXPECT_TRUE(player.starts_with("guest_"));
  EXPECT_EQ(Context::userModel().currentLevel, 1);
  win();
  int coins = Context::userModel().coins();
  start();
  play();
  EXPECT_EQ(Context::userModel().userId(), player);
  EXPECT_EQ(Context::userModel().currentLevel, 2);
  EXPECT_EQ(Context::userModel().coins(), coins);
}
