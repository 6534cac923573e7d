#pragma once

#include <string>
#include <string_view>

namespace platform {

// Where programs of this desktop keep what the player has, and what can be fetched again. The page has one
// store for both; there the name is enough.
std::string dataFolder(std::string_view program);
std::string cacheFolder(std::string_view program);

}  // namespace platform
