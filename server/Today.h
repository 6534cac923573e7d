#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game {

// What whoever runs the server lets the game say and show for a while, from two files in its folder;
// HOSTING.md tells their form. What is wrong in them is told in the log and left out.
struct Today {
  platform::Value games;                           // `promotion.json`: other games, undefined without any
  platform::Value reply = platform::Value::map();  // `today.json`, by its names in the server's first answer

  static Today read(const std::string& folder);
};

}  // namespace game
