#pragma once

#include <string>

#include "platform/assets/Fonts.h"
#include "platform/base/Random.h"
#include "platform/device/Device.h"
#include "platform/time/Clock.h"
#include "platform/time/Tweens.h"

namespace platform {

class Audio;
class Files;
struct Extensions;
class Http;
class Page;
class Renderer;
class Secrets;
class Window;

// All that reaches the program from outside, in one place. The main program fills it for a player; tests fill
// it with clocks that they turn by hand, a seed and stand-ins. Nothing else asks the system for the time, a
// random number, a file or the network.
struct Machine {
  Clock clock;    // real time: timers
  Tweens tweens;  // the frame clock: movements, delayed calls, clips; stands while the engine is stopped
  Random random;
  Fonts fonts;
  Device device;
  Renderer* renderer = nullptr;
  Window* window = nullptr;
  Page* page = nullptr;  // only in a browser
  Audio* audio = nullptr;
  Http* http = nullptr;
  Files* files = nullptr;            // what the player has, stored by name
  Secrets* secrets = nullptr;        // passwords and tokens
  Extensions* extensions = nullptr;  // services of the phone, or their stand-ins
};

// The one machine that the program runs on.
Machine& machine();

}  // namespace platform
