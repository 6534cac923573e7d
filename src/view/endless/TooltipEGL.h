#pragma once

#include "platform/display/Container.h"

namespace game {

// Shows what a gift holds.
class TooltipEGL : public platform::Container {
 public:
  explicit TooltipEGL(platform::Value rewards) : _rewards(std::move(rewards)) {}

 protected:
  void made() override;

 private:
  platform::Value _rewards;
};

}  // namespace game
