#pragma once

#include "platform/display/Container.h"

namespace game {

// Nine rockets, one after the other, over an area at this container's place. Gone after ten seconds.
class Fireworks : public platform::Container {
 public:
  Fireworks(double width, double height) : _area{width, height} {}

 protected:
  void made() override;

 private:
  platform::Point _area;
};

}  // namespace game
