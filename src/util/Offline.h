#pragma once

namespace game {

// Opens an alert that says that the game is offline:
//   if (!Context::isOnline()) return tellOffline();
void tellOffline();

}  // namespace game
