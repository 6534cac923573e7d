#pragma once

#include "platform/display/Container.h"

namespace game {

// Stands on the stump of an animal that is still locked. The first animal never has one.
class AnimalSign : public platform::Container {
 public:
  explicit AnimalSign(int color) : _color(color) {}

 protected:
  void made() override;

 private:
  int _color;
};

}  // namespace game
