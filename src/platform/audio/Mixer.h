#pragma once

#include <cstdint>
#include <mutex>
#include <vector>

#include "platform/audio/OggStream.h"

namespace platform {

// Adds up all that is heard at the moment. The game says what plays; the sound device, in a thread of its
// own, asks for the next samples. Without a device all streams stay where they are.
class Mixer {
 public:
  using Voice = uint32_t;  // 0 = none

  // `plays` times; each further one starts from the beginning, without a gap.
  Voice begin(std::unique_ptr<OggStream> stream, int plays, double volume);
  void volume(Voice voice, double volume);
  void stop(Voice voice);
  // The sound's time is over. The device may still play its last samples, but it doesn't begin it any more.
  void finish(Voice voice);

  void mix(std::span<float> stereo);

 private:
  struct Playing {
    Voice voice;
    std::unique_ptr<OggStream> stream;
    int plays;
    float level, wanted;
    bool heard = false;  // the device has begun it
    bool stopping = false, over = false;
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
