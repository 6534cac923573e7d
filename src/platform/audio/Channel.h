#pragma once

#include "platform/audio/Mixer.h"
#include "platform/audio/Sound.h"
#include "platform/time/Clock.h"

namespace platform {

class Audio;

// One play of a sound. It keeps time by the clock, whether anything can be heard or not. Once stopped or
// complete it is disposed, and still tells its last position.
class Channel : public Owner, public Dispatcher {
 public:
  static constexpr EventType<> COMPLETE{"soundComplete"};  // all plays are over; not when it was stopped

  Channel(Audio& audio, std::shared_ptr<Sound> sound, int start, int plays, double volume);

  int position() const;  // ms, within the present play
  int playsLeft() const;  // the present one included
  double volume() const { return _volume; }
  void volume(double volume);  // 0 to 1
  void stop() { dispose(); }   // no event

 protected:
  void made() override;
  void endListeners() override { removeListeners(); }
  void onDispose() override;

 private:
  friend class Audio;
  void begin();
  void complete();
  void applyVolume();

  Audio& _audio;
  std::shared_ptr<Sound> _sound;
  int _start, _plays;
  double _volume;
  double _begun = notGiven;  // on the clock; not given while the sound's bytes are awaited
  int _last = -1;            // the position where it ended
  Clock::Id _end = 0;
  Mixer::Voice _voice = 0;
};

}  // namespace platform
