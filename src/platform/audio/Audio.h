#pragma once

#include <vector>

#include "platform/audio/Channel.h"

namespace platform {

// Plays sounds. Time passes by the clock, so positions and endings are the same with a sound device, without
// one, and in tests; a device (SoundDevice) only makes them heard.
class Audio {
 public:
  explicit Audio(Clock& clock) : _clock(clock) {}
  ~Audio();
  Audio(const Audio&) = delete;
  Audio& operator=(const Audio&) = delete;

  // From `start` milliseconds on, `plays` times, with a volume from 0 to 1. Null when there is nothing to
  // play.
  std::shared_ptr<Channel> play(const std::shared_ptr<Sound>& sound, int start = 0, int plays = 1,
                                double volume = 1);

  double volume() const { return _volume; }  // of all output, apart from the channels' own
  void volume(double volume);

  Clock& clock() { return _clock; }
  Mixer& mixer() { return _mixer; }

 private:
  friend class Channel;
  bool beginsAlready(const Channel& channel) const;
  void forget(const Channel& channel);

  Clock& _clock;
  Mixer _mixer;
  std::vector<std::shared_ptr<Channel>> _playing;
  double _volume = 1;
};

}  // namespace platform
