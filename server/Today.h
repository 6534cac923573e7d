#pragma once

#include <string>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace game {

// A file that whoever runs the server may write: a map, undefined when there is no file. The error says where
// it is wrong.
platform::Result<platform::Value> readMap(const std::string& folder, const char* name);

// What whoever runs the server lets the game say and show for a while, from two files in its folder;
// HOSTING.md tells their form. What is wrong in them is told in the log and left out.
struct Today {
  platform::Value games;                           // `promotion.json`: other games, undefined without any
  platform::Value reply = platform::Value::map();  // `today.json`, by its names in the server's first answer

  static Today read(const std::string& folder);
};

}  // namespace game
