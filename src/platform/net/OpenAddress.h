#pragma once

#include <string>
#include <string_view>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

// The address with the variables in its query, when it may be handed to the player's system at all: http,
// https and mailto only, since addresses come from servers.
Result<std::string> outsideAddress(std::string_view address, const Value& variables = {});

// Opens it in the player's browser or mail program. In the page: in a new window, or in the game's place.
Result<void> openAddress(std::string_view address, const Value& variables = {}, bool newWindow = true);

}  // namespace platform
