#pragma once

#include <string>
#include <string_view>

#include "platform/base/Result.h"

namespace platform {

// Where programs of this desktop keep what the player has. For the page's store the name is enough.
std::string dataFolder(std::string_view program);

// Whether this program is the only one that writes there, from now until its end. A phone and a browser see
// to that themselves. An error when nothing can be written there.
Result<bool> claimFolder(const std::string& folder);

}  // namespace platform
