#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"

namespace game {

// The player is behind when a tournament game is decided: more moves and more time for their price, or the
// end. A player who doesn't choose in time declines.
class TournamentSecondChancePanel : public core::Panel {
 protected:
  void createChildren() override;

 private:
  void tick();
  void onBuy();
  void decline();
  void withdraw();

  bool _isOpen = true;  // to a choice
  int _seconds = 0;
  std::shared_ptr<platform::TextField> _txtCountdown;
};

}  // namespace game
