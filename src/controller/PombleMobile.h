#pragma once

#include "controller/GameBase.h"
#include "platform/time/Clock.h"

namespace game {

// The frame on a phone: any screen, upright or lying; the phone's own services; and a player who leaves the
// game and comes back.
class PombleMobile : public GameBase {
 public:
  using GameBase::GameBase;

 protected:
  void prepare() override;
  void onResize() override;
  void showPreloading() override;

 private:
  static void startExtensions();
  void onNetworkChanged();
  void onActivate();
  void onDeactivate();
  void onExit();

  platform::Clock::Id _exitTimeout = 0;
  int64_t _deactivationTime = 0;
};

}  // namespace game
