#include "controller/SoundsMap.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/SoundEvent.h"
#include "core/managers/SoundsManager.h"
#include "core/managers/StorageManager.h"
#include "events/GameEvent.h"
#include "events/UserEvent.h"
#include "model/GameModel.h"
#include "model/UserModel.h"

using namespace core;
using namespace platform;

namespace game {

void SoundsMap::made() {
  Owner::made();
  GameApp& root = Context::root();
  root.on<&SoundsMap::onStartGame>(GameEvent::START_GAME, *this);
  root.on<&SoundsMap::onEndGame>(GameEvent::END_GAME, *this);
  root.on<&SoundsMap::onToggleMusic>(SoundEvent::TOGGLE_MUSIC, *this);
  root.on<&SoundsMap::onToggleSounds>(SoundEvent::TOGGLE_SOUNDS, *this);
  root.on<&SoundsMap::applySwitches>(UserEvent::USER_LOADED, *this);
}

// The music would keep the sounds waiting, on a slow line for half a minute.
void SoundsMap::loadSounds() {
  Call<> goOn{*this, [this] { loadMusic(); }};
  Context::soundsManager().loadSoundsPackage("/assets/sounds/Sounds.zip", goOn, SOUNDS_CATALOG, goOn);
}

void SoundsMap::loadMusic() {
  SoundsManager& sounds = Context::soundsManager();
  for (const std::string& music : {MENU_MUSIC, GAME_MUSIC, QUEST_MUSIC})
    sounds.loadSound(music, "/assets/sounds/music/" + music + ".ogg");
  sounds.addCategory(SoundsManager::MUSIC_CATEGORY, {MENU_MUSIC, GAME_MUSIC, QUEST_MUSIC});
  applySwitches();
}

// Each player has his own.
void SoundsMap::applySwitches() {
  Context::soundsManager().muteSound(!soundsActive(), SoundsManager::SOUNDS_CATEGORY);
  Context::soundsManager().muteSound(!musicActive(), SoundsManager::MUSIC_CATEGORY);
  updateMusic();
}

// A muted track doesn't start; it does when music is turned on.
void SoundsMap::start(const std::string& music) {
  SoundsManager& sounds = Context::soundsManager();
  if (!sounds.isPlaying(music) && !sounds.isMute(music)) sounds.playSound(music, MUSIC_VOLUME, 0, 0);
}

void SoundsMap::updateMusic() {
  if (Context::gameModel().started()) return start(GAME_MUSIC);
  bool inQuest = Context::userModel().currentQuest != nullptr;
  start(inQuest ? QUEST_MUSIC : MENU_MUSIC);
  Context::soundsManager().stopSound(inQuest ? MENU_MUSIC : QUEST_MUSIC);
}

void SoundsMap::onStartGame() {
  start(GAME_MUSIC);
  Context::soundsManager().stopSound(QUEST_MUSIC);
  Context::soundsManager().stopSound(MENU_MUSIC);
}

void SoundsMap::onEndGame() {
  start(Context::userModel().currentQuest ? QUEST_MUSIC : MENU_MUSIC);
  Context::soundsManager().stopSound(GAME_MUSIC);
}

void SoundsMap::onToggleMusic() {
  toggle(SoundsManager::MUSIC_CATEGORY, "music");
  updateMusic();
}

void SoundsMap::onToggleSounds() { toggle(SoundsManager::SOUNDS_CATEGORY, "sounds"); }

// By what is remembered: the sounds themselves may still be on their way.
void SoundsMap::toggle(const std::string& category, std::string_view key) {
  bool on = !isOn(key);
  Context::soundsManager().muteSound(!on, category);
  Context::storageManager().userData().set(key, on);
  Context::storageManager().flushData();
}

bool SoundsMap::isOn(std::string_view key) { return Context::storageManager().userData()[key].boolean(true); }

}  // namespace game
