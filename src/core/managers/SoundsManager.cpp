#include "core/managers/SoundsManager.h"

#include <algorithm>

#include "core/managers/AssetsManager.h"
#include "core/utils/Missing.h"
#include "platform/Machine.h"
#include "platform/base/Fields.h"
#include "platform/base/Log.h"

using namespace platform;

namespace core {
namespace {

constexpr int TIMER_STEP = 50;  // milliseconds
constexpr int endless = 99999;

std::string fullPath(const std::string& path) {
  return AssetsManager::completePath(path, AssetsManager::BASE_PATH, SoundsManager::SOUNDS_REV);
}

// `playSound` gives the channel away: its receiver may have stopped it.
bool isHeard(const GameSound& sound) { return sound.channel && !sound.channel->disposed(); }

}  // namespace

// The sound of this id, or all loaded sounds of the category of this name.
template <class Action>
void SoundsManager::each(const std::string& id, Action action) {
  if (auto sound = _sounds.find(id); sound != _sounds.end()) return action(sound->second);
  auto category = _categories.find(id);
  if (category == _categories.end()) return;
  for (const std::string& member : category->second)
    if (auto sound = _sounds.find(member); sound != _sounds.end()) action(sound->second);
}

bool SoundsManager::loadSound(const std::string& id, const std::string& path, double volume, bool synch) {
  auto sound = std::make_shared<Sound>();
  if (!loadSound(id, sound, volume, synch)) return false;
  std::string address = _sounds[id].path = fullPath(path);
  fetchFile(address, {*this, [sound](Result<FileBytes>& file) {
                        auto loaded = file ? sound->load(std::move(*file)) : Error{file.error()};
                        if (loaded) return;
                        log(Level::debug, "sounds", "Sound IO Error: " + loaded.error());
                        if (!file) sound->fail();
                      }});
  return true;
}

bool SoundsManager::loadSound(const std::string& id, std::shared_ptr<Sound> sound, double volume,
                              bool synch) {
  if (!sound || _sounds.contains(id) || _categories.contains(id)) return false;
  _sounds[id] = {.sound = std::move(sound), .volume = volume, .synchronized = synch};
  addCategory(SOUNDS_CATEGORY, {id});
  return true;
}

void SoundsManager::loadSoundsPackage(const std::string& path, Call<> onComplete, Value catalog,
                                      Call<> onError) {
  fetchFile(fullPath(path), {*this, [this, onComplete, catalog, onError](Result<FileBytes>& file) {
                               auto package = file ? readSoundPackage(*file) : Error{file.error()};
                               if (!package) {
                                 log(Level::debug, "sounds", "Sound loading failed! " + package.error());
                                 return onError();
                               }
                               takePackage(*package, catalog);
                               onComplete();
                             }});
}

void SoundsManager::takePackage(const SoundPackage& package, const Value& catalog) {
  _hasPackage = true;
  if (!catalog.isMap()) {
    for (const auto& [id, sound] : package) loadSound(id, sound);
    return;
  }
  for (const auto& [id, entry] : catalog.entries()) {
    auto found = package.find(id);
    if (found == package.end())
      log(Level::warning, "sounds", "the package lacks " + id);
    else
      loadSound(id, found->second, entry["volume"].number(1), bool(entry["synch"]));
  }
}

bool SoundsManager::unloadSound(const std::string& id) {
  auto found = _sounds.find(id);
  if (found == _sounds.end()) return false;
  stop(found->second);
  _sounds.erase(found);
  return true;
}

bool SoundsManager::addCategory(const std::string& name, const std::vector<std::string>& ids) {
  if (_sounds.contains(name)) return false;
  auto& members = _categories[name];
  for (const std::string& id : ids) {
    for (auto& [_, others] : _categories) std::erase(others, id);
    members.push_back(id);
  }
  return true;
}

std::shared_ptr<Channel> SoundsManager::playSound(const std::string& id, double volume, int offset,
                                                  int loops) {
  return playSoundRange(id, volume, offset, -1, loops);
}

std::shared_ptr<Channel> SoundsManager::playSoundRange(const std::string& id, double volume, int start,
                                                       int end, int loops) {
  auto found = _sounds.find(id);
  if (found == _sounds.end()) {
    if (_hasPackage) missing("sound", id);
    return nullptr;
  }
  GameSound& sound = found->second;
  if (sound.synchronized && isHeard(sound)) return sound.channel;
  if (sound.muted) return nullptr;
  sound.start = start;
  sound.end = end;
  sound.loops = loops > 0 ? loops : endless;
  return play(sound, start, volume != 0 ? volume : sound.volume);
}

std::shared_ptr<Channel> SoundsManager::play(GameSound& sound, int from, double volume) {
  sound.fading = 0;
  sound.playVolume = volume;
  sound.channel = machine().audio->play(sound.sound, from, sound.loops, volume);
  if (!sound.channel) return nullptr;
  sound.channel->on<&SoundsManager::onComplete>(Channel::COMPLETE, *this);
  if (sound.end != -1) startTimer();
  return sound.channel;
}

int SoundsManager::pauseSound(const std::string& id) {
  auto found = _sounds.find(id);
  if (found == _sounds.end() || !found->second.channel) return -1;
  GameSound& sound = found->second;
  sound.position = sound.channel->position();
  sound.loops = sound.channel->playsLeft();
  std::exchange(sound.channel, nullptr)->stop();
  return sound.position;
}

std::shared_ptr<Channel> SoundsManager::resumeSound(const std::string& id) {
  auto found = _sounds.find(id);
  if (found == _sounds.end()) return nullptr;
  GameSound& sound = found->second;
  int start = sound.start, loops = std::max(sound.loops, 1);  // a sound that has ended has none left
  auto channel = playSoundRange(id, sound.volume, sound.position, sound.end, loops);
  sound.start = start;  // where a range begins again
  return channel;
}

void SoundsManager::stopSound(const std::string& id) {
  each(id, [this](GameSound& sound) { stop(sound); });
}

void SoundsManager::stopAllSounds() {
  for (auto& [_, sound] : _sounds) stop(sound);
}

void SoundsManager::stop(GameSound& sound) {
  if (!sound.channel) return;
  std::exchange(sound.channel, nullptr)->stop();
  sound.position = 0;
  --sound.loops;
}

void SoundsManager::onComplete(const Signal& signal) {
  for (auto& [_, sound] : _sounds)
    if (sound.channel.get() == signal.target) return stop(sound);
}

void SoundsManager::fadeSound(const std::string& id, double targetVolume, int duration) {
  each(id, [&](GameSound& sound) { beginFade(sound, targetVolume, duration); });
}

void SoundsManager::fadeAllSound() {
  for (auto& [_, sound] : _sounds) beginFade(sound, 0, 1000);
}

void SoundsManager::beginFade(GameSound& sound, double target, int duration) {
  startTimer();
  if (!sound.channel) return;
  if (target > 0) sound.volume = target;  // after a fade to silence the next play is to be heard again
  sound.fadeVolume = target;
  sound.fading = (sound.playVolume - target) * (duration > 0 ? double(TIMER_STEP) / duration : 1);
  if (duration <= 0) fade(sound);
}

void SoundsManager::fade(GameSound& sound) {
  if (sound.fading <= 0) return;
  constexpr double rounding = 1e-9;
  sound.playVolume -= sound.fading;
  if (sound.playVolume <= sound.fadeVolume + rounding) {
    sound.playVolume = sound.fadeVolume;
    sound.fading = 0;
  }
  applyVolume(sound);
  if (sound.playVolume == 0) stop(sound);
}

void SoundsManager::startTimer() {
  if (!_timer) _timer = machine().clock.every(TIMER_STEP / 1000., {*this, [this] { tick(); }});
}

void SoundsManager::tick() {
  for (auto& [_, sound] : _sounds) {
    if (!isHeard(sound)) sound.channel = nullptr;
    if (sound.channel) fade(sound);
    if (!sound.channel || sound.end == -1 || sound.channel->position() <= sound.end) continue;
    stop(sound);
    if (sound.loops > 0 && !sound.muted) play(sound, sound.start, sound.playVolume);
  }
}

void SoundsManager::applyVolume(GameSound& sound) {
  if (sound.channel) sound.channel->volume(sound.muted ? 0 : sound.playVolume);
}

void SoundsManager::setVolume(double volume, const std::string& id) {
  if (id.empty()) return machine().audio->volume(_masterVolume = volume);
  each(id, [&](GameSound& sound) {
    sound.volume = sound.playVolume = volume;
    applyVolume(sound);
  });
}

void SoundsManager::muteSound(bool mute, const std::string& id) {
  if (id.empty()) return machine().audio->volume(mute ? 0 : _masterVolume);
  each(id, [&](GameSound& sound) {
    sound.muted = mute;
    applyVolume(sound);
  });
}

bool SoundsManager::isMute(const std::string& id) const {
  if (id.empty()) return machine().audio->volume() == 0;
  if (const GameSound* sound = getSound(id)) return sound->muted;
  auto category = _categories.find(id);
  return category != _categories.end() &&
         std::ranges::all_of(category->second, [&](const std::string& member) {
           const GameSound* sound = getSound(member);
           return !sound || sound->muted;
         });
}

const GameSound* SoundsManager::getSound(const std::string& id) const {
  auto found = _sounds.find(id);
  return found == _sounds.end() ? nullptr : &found->second;
}

std::shared_ptr<Channel> SoundsManager::getChannel(const std::string& id) const {
  const GameSound* sound = getSound(id);
  return sound && isHeard(*sound) ? sound->channel : nullptr;
}

int SoundsManager::getPosition(const std::string& id) const {
  auto channel = getChannel(id);
  return channel ? channel->position() : -1;
}

double SoundsManager::getVolume(const std::string& id) const {
  auto channel = getChannel(id);
  return channel ? channel->volume() : -1;
}

void SoundsManager::destroy() {
  machine().clock.cancel(_timer);
  stopAllSounds();
  _sounds.clear();
  _categories.clear();
}

void SoundsManager::onDispose() {
  destroy();
  Owner::onDispose();
}

}  // namespace core
