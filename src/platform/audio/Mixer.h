#pragma once

#include <cstdint>
#include <mutex>
#include <vector>

#include "platform/audio/OggStream.h"

namespace platform {

// Adds up all that is heard at the moment. The game says what plays; the sound device, in a thread of its
// own, asks for the next samples. What no device asks for just stays where it is.
class Mixer {
 public:
  using Voice = uint32_t;  // 0 = none

  // `plays` times; each further one starts from the beginning, without a gap.
  Voice begin(std::unique_ptr<OggStream> stream, int plays, double volume);
  void volume(Voice voice, double volume);
  void stop(Voice voice);
  // Its time is over. The last samples may still be on their way to the ear; what never was heard never will
  // be.
  void finish(Voice voice);

  void mix(std::span<float> stereo);

 private:
  struct Playing {
    Voice voice;
    std::unique_ptr<OggStream> stream;
    int plays;
    float level, wanted;
    bool heard = false, stopping = false, over = false;
  };
  Playing* find(Voice voice);
  bool add(Playing& playing, std::span<float> stereo);  // false: it has ended
  void limit(std::span<float> stereo);

  std::mutex _mutex;
  std::vector<Playing> _playing;
  std::vector<float> _part;
  Voice _last = 0;
  float _peak = 0;
};

}  // namespace platform
