#pragma once

#include <memory>
#include <string>

#include "platform/audio/Channel.h"

namespace core {

// One sound of the game, and how it plays at the moment. Times are in milliseconds.
struct GameSound {
  std::string path;  // the full address of a streamed sound
  std::shared_ptr<platform::Sound> sound;
  double volume = 1;
  bool synchronized = false;  // never started twice at once
  bool muted = false;         // doesn't start

  std::shared_ptr<platform::Channel> channel;  // the newest one; null when it's stopped
  double playVolume = 1;                       // of this play, also while it's muted
  int loops = 1;                               // plays that are left
  int start = 0, end = -1;                     // of the played range; -1 = to the sound's end
  int position = 1;                            // where a pause left it
  double fading = 0, fadeVolume = 0;           // the step of a running fade, and where it leads
};

}  // namespace core
