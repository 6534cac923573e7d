#pragma once

#include <string>
#include <utility>

#include "controller/Context.h"
#include "core/managers/StorageManager.h"
#include "platform/base/Json.h"
#include "platform/extensions/Extensions.h"
#include "tests/support/GameWorld.h"
#include "tests/support/Heard.h"

// The phone's services, all switched off: `phone.social->setting = "ok"`.
struct Phone {
  platform::Extensions phone;
  Phone() { platform::machine().extensions = &phone; }
};

// The game with a player whom no server knows yet, so that all calls wait in the queue.
class PlayerWorld : protected Phone, public GameWorld {
 protected:
  using Value = platform::Value;
  using GameWorld::GameWorld;

  // The calls that were queued since the last time: "removeLife[] addHelper["smash"]".
  static std::string told() {
    std::string text;
    Value calls = game::Context::storageManager().userData()["callsQueue"];
    for (const Value& call : calls.items())
      text += (text.empty() ? "" : " ") + call["method"].text() + platform::writeJson(call["params"]);
    calls.clear();
    return text;
  }
};
