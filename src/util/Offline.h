#pragma once

namespace game {

// Says that this needs a connection:
//   if (!Context::isOnline()) return tellOffline();
void tellOffline();

}  // namespace game
