#pragma once

#include <cstdint>
#include <memory>

#include "platform/audio/Mixer.h"

namespace platform {

// The machine's loudspeaker. A page may open it only while the player presses something: what plays then is
// heard from where it stands.
class SoundDevice {
 public:
  // Null, with a line in the log, when there is none.
  static std::unique_ptr<SoundDevice> open(Mixer& mixer);
  ~SoundDevice();
  SoundDevice(const SoundDevice&) = delete;
  SoundDevice& operator=(const SoundDevice&) = delete;

 private:
  explicit SoundDevice(uint32_t device) : _device(device) {}
  uint32_t _device;
};

}  // namespace platform
