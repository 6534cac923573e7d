#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The sum of the player's best scores.
class TotalScoreBar : public platform::Container {
 protected:
  void made() override;

 private:
  void update();

  std::shared_ptr<platform::TextField> _txtTotalScore;
};

}  // namespace game
