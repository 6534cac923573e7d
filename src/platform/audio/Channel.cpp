#include "platform/audio/Channel.h"

#include <algorithm>
#include <cmath>

#include "platform/audio/Audio.h"

namespace platform {

Channel::Channel(Audio& audio, std::shared_ptr<Sound> sound, int start, int plays, double volume)
    : _audio(audio),
      _sound(std::move(sound)),
      _start(std::max(start, 0)),
      _plays(std::max(plays, 1)),
      _volume(std::clamp(volume, 0., 1.)) {}

void Channel::made() {
  Owner::made();
  if (_sound->state() == Sound::State::ready)
    begin();
  else
    _sound->on<&Channel::begin>(Sound::LOADED, *this);
}

void Channel::begin() {
  _sound->off<&Channel::begin>(Sound::LOADED, *this);
  int length = _sound->length();
  if (_sound->state() == Sound::State::failed) _plays = 0;  // over at once
  _start = std::min(_start, length);
  _begun = _audio.clock().now();
  _end = _audio.clock().after((double(length) * _plays - _start) / 1000, {*this, [this] { complete(); }});
  if (_plays == 0 || _audio.beginsAlready(*this)) return;
  auto stream = _sound->open();
  if (!stream) return;
  if (_start > 0) stream->moveTo(int64_t(_start) * OggStream::rate / 1000);
  _voice = _audio.mixer().begin(std::move(stream), _plays, _volume * _audio.volume());
}

int Channel::position() const {
  if (_last >= 0) return _last;
  int length = _sound->length();
  if (std::isnan(_begun) || length == 0) return _start;
  return int(std::llround(_start + (_audio.clock().now() - _begun) * 1000) % length);
}

int Channel::playsLeft() const {
  int length = _sound->length();
  if (std::isnan(_begun) || length == 0) return _plays;
  return _plays - int((_start + (_audio.clock().now() - _begun) * 1000) / length);
}

void Channel::volume(double volume) {
  _volume = std::clamp(volume, 0., 1.);
  applyVolume();
}

void Channel::applyVolume() { _audio.mixer().volume(_voice, _volume * _audio.volume()); }

void Channel::complete() {
  _audio.mixer().finish(_voice);
  _voice = 0;
  _last = _sound->length();
  send(COMPLETE);
  dispose();
}

void Channel::onDispose() {
  _last = position();
  _audio.clock().cancel(_end);
  _audio.mixer().stop(_voice);
  _audio.forget(*this);
  Owner::onDispose();
}

}  // namespace platform
