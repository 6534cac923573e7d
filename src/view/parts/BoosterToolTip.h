#pragma once

#include <string>

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

// A bubble above a booster: what it does, or at which level it is unlocked.
class BoosterToolTip : public platform::Container {
 public:
  // Seconds that a finger rests on something until its tip shows, and that the tip stays afterwards.
  inline static double TOOLTIP_DELAY_TIME = 0.5;

  static std::string describe(const std::string& booster);
  void update(const std::string& name, platform::Point point, int level);  // it may be locked on that level

 protected:
  void made() override;

 private:
  std::shared_ptr<platform::Image> _support;
  std::shared_ptr<platform::TextField> _txtTitle, _txtBody;
};

}  // namespace game
