#pragma once

#include <memory>

#include "platform/net/Http.h"

namespace game {

// Answers the game when no server is named. It gives everybody an account and keeps nothing: on a phone the
// player's progress is what the device remembers, in a page there is none.
std::unique_ptr<platform::Http> makeLocalServer(bool isWeb);

}  // namespace game
