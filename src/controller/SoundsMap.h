#pragma once

#include <string>

#include "platform/base/Owner.h"

namespace game {

// Which music plays where, and the player's two switches, which are remembered.
class SoundsMap : public platform::Owner {
 public:
  inline static const std::string MENU_MUSIC = "menuMusic", GAME_MUSIC = "gameMusic",
                                  QUEST_MUSIC = "questMusic";
  static constexpr double MUSIC_VOLUME = 0.5;
  inline static platform::Value SOUNDS_CATALOG;  // {volume, synch} by sound

  void loadSounds();
  void updateMusic();  // that of the place where the player is
  bool musicActive() const { return isOn("music"); }
  bool soundsActive() const { return isOn("sounds"); }

 protected:
  void made() override;

 private:
  static bool isOn(std::string_view key);
  static void toggle(const std::string& category, std::string_view key);
  static void start(const std::string& music);
  void loadMusic();
  void applySwitches();
  void onStartGame();
  void onEndGame();
  void onToggleMusic();
  void onToggleSounds();
};

}  // namespace game
