#pragma once

#include "controller/GameBase.h"
#include "platform/extensions/Extensions.h"
#include "tests/support/World.h"

// The whole program from its first moment on. The server knows a player called "7": tests change its answers
// and the switches before they start it.
class StartWorld : public World {
 protected:
  using Value = platform::Value;
  explicit StartWorld(bool isMobile = true);

  // Ends the present run, if any, and begins another one on the same device.
  void start(game::GameBase::MakeRoot makeRoot = game::GameBase::makeGame);
  // Turns the clock until this screen is the current one. The test fails when that takes longer.
  void waitFor(const std::string& screen, double limit = 10);
  void waitFor(const std::function<bool()>& done, double limit = 10);
  std::vector<std::string> asked();  // of the server, since the last time
  void serverMayFail();              // allows the log lines about that
  static void meetGoals();           // of the level that is being played: the last pieces arrive

  // The program's options, {platform: "Android", social: "ok"}, and what a page hands over.
  Value switches = Value::map();
  // What the server says first, and what it tells of the player.
  Value initReply, userData = Value::map({{"userId", "7"}, {"username", "Finch"}});

  void TearDown() override;

 private:
  void stop();

  bool _isMobile;
  std::unique_ptr<platform::Extensions> _extensions;
  std::shared_ptr<game::GameBase> _frame;
};
