#pragma once

#include "core/ui/Button.h"
#include "core/ui/Panel.h"

namespace game {

class TournamentCooldownTimer;
struct ProfileEvent;

// After a lost tournament the next one has to wait, unless the player pays.
class TournamentCooldownPanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;

 private:
  void onTick(const ProfileEvent& event);
  void onBuy();

  std::shared_ptr<TournamentCooldownTimer> _timer;
  std::shared_ptr<core::Button> _buyButton, _closeButton;
};

}  // namespace game
