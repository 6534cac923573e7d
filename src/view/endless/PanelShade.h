#pragma once

#include "platform/display/Box.h"

namespace game {

// Darkens the whole stage below a panel's content. It is part of the panel, but not of its size.
class PanelShade : public platform::Box {
 public:
  explicit PanelShade(double darkness) : Box(1, 1, 0) { alpha = darkness; }

  void addPoints(platform::Hull&, const platform::Matrix&) const override {}

 protected:
  void made() override;

 private:
  void place();
};

}  // namespace game
