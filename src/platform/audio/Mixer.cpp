#include "platform/audio/Mixer.h"

#include <algorithm>
#include <cmath>

namespace platform {
namespace {

constexpr float step = 1 / (0.008f * OggStream::rate);        // volumes move within 8 ms: a jump would click
constexpr float loudest = 0.95f;                              // of what the device can play
constexpr float calming = 1 - 1 / (0.15f * OggStream::rate);  // how fast a peak is forgotten

}  // namespace

Mixer::Playing* Mixer::find(Voice voice) {
  auto found =
      std::find_if(_playing.begin(), _playing.end(), [=](const Playing& p) { return p.voice == voice; });
  return found == _playing.end() ? nullptr : &*found;
}

Mixer::Voice Mixer::begin(std::unique_ptr<OggStream> stream, int plays, double volume) {
  std::lock_guard lock(_mutex);
  _playing.push_back({++_last, std::move(stream), plays, float(volume), float(volume)});
  return _last;
}

void Mixer::volume(Voice voice, double volume) {
  std::lock_guard lock(_mutex);
  if (Playing* playing = find(voice); playing && !playing->stopping) playing->wanted = float(volume);
}

void Mixer::stop(Voice voice) {
  finish(voice);
  std::lock_guard lock(_mutex);
  if (Playing* playing = find(voice)) playing->stopping = true, playing->wanted = 0;
}

void Mixer::finish(Voice voice) {
  std::lock_guard lock(_mutex);
  std::erase_if(_playing, [=](const Playing& p) { return p.voice == voice && !p.heard; });
}

void Mixer::mix(std::span<float> stereo) {
  std::fill(stereo.begin(), stereo.end(), 0.f);
  std::lock_guard lock(_mutex);
  for (Playing& playing : _playing) playing.over = !add(playing, stereo);
  std::erase_if(_playing, [](const Playing& playing) { return playing.over; });
  limit(stereo);
}

bool Mixer::add(Playing& playing, std::span<float> stereo) {
  playing.heard = true;
  bool anew = false;
  while (!stereo.empty()) {
    if (playing.stopping && playing.level == 0) return false;
    _part.resize(stereo.size());
    size_t count = playing.stream->read(_part);
    if (count == 0) {
      if (--playing.plays <= 0 || anew) return false;
      anew = true;
      playing.stream->moveTo(0);
      continue;
    }
    anew = false;
    for (size_t i = 0; i < count; i += 2) {
      playing.level += std::clamp(playing.wanted - playing.level, -step, step);
      stereo[i] += playing.level * _part[i];
      stereo[i + 1] += playing.level * _part[i + 1];
    }
    stereo = stereo.subspan(count);
  }
  return true;
}

// Many effects at once would be cut off at the device's limit, which sounds harsh: all are turned down
// together.
void Mixer::limit(std::span<float> stereo) {
  for (size_t i = 0; i < stereo.size(); i += 2) {
    _peak = std::max({_peak * calming, std::abs(stereo[i]), std::abs(stereo[i + 1])});
    if (_peak <= loudest) continue;
    stereo[i] *= loudest / _peak;
    stereo[i + 1] *= loudest / _peak;
  }
}

}  // namespace platform
