#pragma once

#include <string>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace game {

// One of the JSON files that the server's owner may write: a map, or undefined when there is no file. The
// error tells the line of a mistake.
platform::Result<platform::Value> readMap(const std::string& folder, const char* name);

// What the server's owner lets the game say and show for a while, from two files in the server's folder.
// HOSTING.md tells their form. Mistakes are told in the log and left out.
struct Today {
  platform::Value games;                           // `promotion.json`: other games, undefined without any
  platform::Value reply = platform::Value::map();  // `today.json`, by its names in the server's first answer

  static Today read(const std::string& folder);
};

}  // namespace game
