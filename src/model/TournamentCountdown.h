#pragma once

#include "platform/base/Owner.h"
#include "platform/time/Clock.h"

namespace game {

struct UserEvent;

// The last minutes of a tournament game, for the player or for the opponent.
class TournamentCountdown : public platform::Owner {
 public:
  explicit TournamentCountdown(bool isBot) : _isBot(isBot) {}

  void start(int seconds);  // anew, when it runs
  void stop();
  bool active() const { return _active; }  // until it is stopped, also when time is up
  bool isHeld = false;                     // while the player watches an advert for more moves

 protected:
  void made() override;

 private:
  void tick();
  void onAppReactivation(const UserEvent& event);

  bool _isBot, _active = false;
  int _seconds = 0;
  double _absence = 0;  // milliseconds that the next tick takes off
  platform::Clock::Id _timer = 0;
};

}  // namespace game
