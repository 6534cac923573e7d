#pragma once

#include <vector>

#include "platform/display/Container.h"
#include "platform/time/Clock.h"

namespace game {

class TournamentBrackets;
class TUserView;

// A tournament's brackets, on its start panel. The round's seats fill one after the other: the first eight
// when the server has named the players, later ones with winners, who come over from their old seats.
// GameEvent::ALL_TUSERS_READY tells when nobody is waited for any more.
class TournamentTree : public platform::Container {
 protected:
  void made() override;

 private:
  void awaitOthers();
  void fill(int seat);
  void checkReady();

  std::shared_ptr<const TournamentBrackets> _brackets;  // kept here when the player gives up
  std::vector<std::shared_ptr<TUserView>> _seats;
  platform::Clock::Id _readyCheck = 0;
};

}  // namespace game
