#pragma once

#include "events/HelperEvent.h"
#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The moves that are left; in a duel the player's or the opponent's.
class MovesLeftBar : public platform::Container {
 public:
  explicit MovesLeftBar(bool isBot = false) : _isBot(isBot) {}

 protected:
  void made() override;

 private:
  void onHelper(const HelperEvent& event);
  void showArriving(int moves);
  void applyStyles();
  void update();
  void playHitAnimation();

  bool _isBot;
  std::string _layout;
  std::shared_ptr<platform::TextField> _lblMovesLeft;  // null in a duel
  std::shared_ptr<platform::TextField> _txtMovesLeft;
};

}  // namespace game
