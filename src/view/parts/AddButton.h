#pragma once

#include "events/OpenPanelEvent.h"
#include "view/parts/Parts.h"

namespace game {

// The plus of a counter.
struct AddButton {
  std::string place, texture;
  std::string tip;         // a text's key
  platform::Point area{};  // as far as a finger may miss it, from its upper right corner to the left and down
  core::Button::Call press;  // see `openShop`

  std::shared_ptr<core::Button> addTo(const Parts& parts) const;
  static void openShop(const OpenPanelEvent::Type& shop, const platform::Value& initObj = {});
};

}  // namespace game
