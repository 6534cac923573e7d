#pragma once

#include "core/ui/Panel.h"

namespace game {

// A tournament is over: won, or lost in one of its rounds. Opened with a LevelResult.
class TournamentEndLevelPanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;

 private:
  void addGlare();
  void loadFireworks();
  void launchFireworks();

  bool _isWon = false, _isClosing = false;
};

}  // namespace game
