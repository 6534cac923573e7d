#pragma once

#include "platform/display/WindowStage.h"
#include "platform/extensions/Extensions.h"

namespace game {

// Adverts fill the window: a picture, the seconds that are left, and a button to close them.
void showAdverts(platform::Extensions& extensions, platform::WindowStage& stage);
// A player who has signed in is still signed in when the program starts again.
void keepSession(platform::SocialNetwork& network);
// Gifts that players send through the social network go through the game's server.
void deliverRequests(platform::SocialNetwork& network);

}  // namespace game
