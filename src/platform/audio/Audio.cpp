#include "platform/audio/Audio.h"

#include <algorithm>

namespace platform {

Audio::~Audio() {
  while (!_playing.empty()) _playing.back()->stop();
}

std::shared_ptr<Channel> Audio::play(const std::shared_ptr<Sound>& sound, int start, int plays,
                                     double volume) {
  if (!sound || sound->state() == Sound::State::failed) return nullptr;
  return _playing.emplace_back(make<Channel>(*this, sound, start, plays, volume));
}

void Audio::volume(double volume) {
  _volume = std::clamp(volume, 0., 1.);
  for (const auto& channel : _playing) channel->applyVolume();
}

// Equal sounds that begin in the same moment, as when a whole row breaks, would add up to one that is too
// loud: only the first is heard.
bool Audio::beginsAlready(const Channel& channel) const {
  return std::ranges::any_of(_playing, [&](const auto& other) {
    return other->_voice && other->_sound == channel._sound && other->_begun == channel._begun;
  });
}

void Audio::forget(const Channel& channel) {
  std::erase_if(_playing, [&](const auto& other) { return other.get() == &channel; });
}

}  // namespace platform
