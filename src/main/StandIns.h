#pragma once

#include "platform/display/WindowStage.h"
#include "platform/extensions/Extensions.h"

namespace game {

// What the phone's stand-ins need of the rest of the program to be seen and heard.

// Adverts fill the window: a picture, the seconds that are left, and a button to close them.
void showAdverts(platform::Extensions& extensions, platform::WindowStage& stage);
// Who has signed in stays so when the program starts again.
void keepSession(platform::SocialNetwork& network);
// Gifts that players send by the social network reach each other by the game's server.
void deliverRequests(platform::SocialNetwork& network);

}  // namespace game
