#include "controller/Context.h"
#include "model/UserModel.h"
#include "tests/support/StartWorld.h"

using namespace game;
using namespace platform;

class PhoneStart : public StartWorld {};

TEST_F(PhoneStart, ANewPlayerGetsAnAccountAndTheFirstLevel) {
  start();
  waitFor("startScreen");
  waitFor([&] { return root().find("startGameButton") != nullptr; });
  for (auto& name : asked()) std::cout << name << "\n";
  press("startGameButton");
  waitFor("gameScreen");
}
