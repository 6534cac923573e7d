#pragma once

#include "core/ui/CircularProgress.h"
#include "platform/display/TextField.h"

namespace game {

// The wait for the next tournament as a clock: what has passed of it, and the time that is left.
class TournamentCooldownTimer : public platform::Container {
 public:
  void time(int seconds);

 protected:
  void made() override;

 private:
  std::shared_ptr<core::CircularProgress> _meter;
  std::shared_ptr<platform::TextField> _txtTime;
};

}  // namespace game
