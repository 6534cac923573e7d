#pragma once

#include "events/OpenPanelEvent.h"
#include "view/parts/Parts.h"

namespace game {

// The plus on a counter, which opens a shop.
struct AddButton {
  std::string place, texture;
  std::string tip;           // a text's key
  platform::Point area{};    // that takes touches, from the button's upper right corner to the left and down
  core::Button::Call press;  // usually `openShop`

  std::shared_ptr<core::Button> addTo(const Parts& parts) const;
  static void openShop(const OpenPanelEvent::Type& shop, const platform::Value& initObj = {});
};

}  // namespace game
