#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/managers/GameSound.h"
#include "platform/audio/Audio.h"
#include "platform/base/Value.h"

namespace core {

// Plays the game's sounds by their ids. Categories group them, so that music and effects can be muted apart:
// where an id is asked for, a category's name does the same to all its sounds. No name is both.
class SoundsManager : public platform::Owner {
 public:
  using Channel = platform::Channel;
  using Sound = platform::Sound;
  using Value = platform::Value;

  inline static const std::string SOUNDS_CATEGORY = "allSounds";  // where every sound begins
  inline static const std::string MUSIC_CATEGORY = "allMusic";
  inline static const std::string BUTTON_SOUND = "buttonSound";
  inline static int SOUNDS_REV = 0;

  // False when there is such a sound or category already, or no sound.
  bool loadSound(const std::string& id, const std::string& path, double volume = 1, bool synch = false);
  bool loadSound(const std::string& id, std::shared_ptr<Sound> sound, double volume = 1, bool synch = false);
  // Sounds from one file, as a catalog of {volume, synch} by id says; without one, all of them.
  void loadSoundsPackage(const std::string& path, platform::Call<> onComplete = {}, Value catalog = {},
                         platform::Call<> onError = {});
  bool unloadSound(const std::string& id);
  bool addCategory(const std::string& name,
                   const std::vector<std::string>& ids);  // takes them out of other categories

  // A volume of 0 is the sound's own; loops of 0 or less go on for ever. Null when nothing starts.
  std::shared_ptr<Channel> playSound(const std::string& id, double volume = 0, int offset = 0, int loops = 1);
  std::shared_ptr<Channel> playSoundRange(const std::string& id, double volume = 0, int start = 0,
                                          int end = -1, int loops = 1);
  int pauseSound(const std::string& id);  // the position, or -1
  std::shared_ptr<Channel> resumeSound(const std::string& id);
  void stopSound(const std::string& id);
  void stopAllSounds();
  void fadeSound(const std::string& id, double targetVolume = 0, int duration = 1000);  // only ever down
  void fadeAllSound();

  // Without an id: all that is heard.
  void setVolume(double volume, const std::string& id = {});
  void muteSound(bool mute, const std::string& id = {});
  bool isMute(const std::string& id = {}) const;
  void toggleSound(const std::string& id = {}) { muteSound(!isMute(id), id); }

  int getPosition(const std::string& id) const;  // -1 when it isn't playing
  double getVolume(const std::string& id) const;
  std::shared_ptr<Channel> getChannel(const std::string& id) const;
  const GameSound* getSound(const std::string& id) const;
  bool isPlaying(const std::string& id) const { return getChannel(id) != nullptr; }

  void destroy();

 protected:
  void onDispose() override;

 private:
  template <class Action>
  void each(const std::string& id, Action action);
  void takePackage(const platform::SoundPackage& package, const Value& catalog);
  std::shared_ptr<Channel> play(GameSound& sound, int from, double volume);
  void stop(GameSound& sound);
  void beginFade(GameSound& sound, double target, int duration);
  void fade(GameSound& sound);
  void applyVolume(GameSound& sound);
  void startTimer();
  void tick();
  void onComplete(const platform::Signal& signal);

  std::map<std::string, GameSound> _sounds;
  std::map<std::string, std::vector<std::string>> _categories;
  double _masterVolume = 1;
  bool _hasPackage = false;  // until then sounds may be missing
  platform::Clock::Id _timer = 0;
};

}  // namespace core
