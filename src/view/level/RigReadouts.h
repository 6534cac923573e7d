#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// What the difficulty steering does at the moment, for quality assurance.
class RigReadouts : public platform::Container {
 protected:
  void made() override;

 private:
  std::shared_ptr<platform::TextField> addText(double width, double height, double size, platform::Point at);
  void updateRates();
  void updateProgress();

  std::shared_ptr<platform::TextField> _rates, _progress;
};

}  // namespace game
