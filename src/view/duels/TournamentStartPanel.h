#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "platform/time/Clock.h"

namespace game {

class TournamentTestBox;

// Stands before each round of a tournament: who plays whom, and the way into the level. Closing it gives
// the tournament up.
class TournamentStartPanel : public core::Panel {
 protected:
  void createChildren() override;

 private:
  void onUsersChange();
  void onReady();
  void onPlay();
  void countDown(int digit);
  void startGame();
  void onClose();

  std::shared_ptr<core::Button> _playButton, _closeButton;
  std::shared_ptr<TournamentTestBox> _testBox;  // null for players
  platform::Clock::Id _othersCannotWait = 0;
};

}  // namespace game
