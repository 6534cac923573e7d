#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// The last moves are gone: more of them for coins or an advert, or the end; of a tournament's game, its
// referee decides.
class OutOfMovesAlert : public GameAlert {
 public:
  OutOfMovesAlert();
  static void playOn(core::Panel& offer);  // the player has taken it, and has his moves: the level goes on

 protected:
  void createChildren() override;

 private:
  void onBuy();
  void onEnd();
  void onAdvert();
  void onEarned();

  std::shared_ptr<core::Button> _advButton;  // null when there is no advert
};

}  // namespace game
