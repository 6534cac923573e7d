#pragma once

#include "events/HelperEvent.h"
#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The moves that are left. Boosters that bring more bring them here.
class MovesLeftBar : public platform::Container {
 public:
  inline static MovesLeftBar* inst = nullptr;  // null when there is no such bar

  void playHitAnimation();  // something takes moves away

 protected:
  void made() override;
  void onDispose() override;

 private:
  void showArriving(int moves);
  void applyStyles();
  void update();
  void onHelper(const HelperEvent& event);

  std::shared_ptr<platform::TextField> _lblMovesLeft, _txtMovesLeft;
};

}  // namespace game
