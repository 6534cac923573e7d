#pragma once

#include "core/ui/LinearProgress.h"
#include "platform/display/TextField.h"

namespace game {

// The player's rank and points, and how far the next rank is.
class ExperienceBar : public platform::Container {
 protected:
  void made() override;

 private:
  void update();
  static std::string toNextRank();

  std::shared_ptr<core::LinearProgress> _xpProgress;
  std::shared_ptr<platform::TextField> _txtLevel, _txtPoints;
};

}  // namespace game
