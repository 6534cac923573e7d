#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// A small box with a score.
class StarMeterToolTip : public platform::Container {
 public:
  void update(int scores, platform::Point pos);

 protected:
  void made() override;

 private:
  std::shared_ptr<platform::TextField> _txtTitle, _txtBody;
};

}  // namespace game
