#pragma once

#include <string>
#include <string_view>

namespace platform {

// Where programs of this desktop keep what the player has. For the page's store the name is enough.
std::string dataFolder(std::string_view program);

}  // namespace platform
