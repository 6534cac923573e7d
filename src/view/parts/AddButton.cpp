#include "view/parts/AddButton.h"

#include "controller/Context.h"
#include "platform/display/Box.h"
#include "util/Offline.h"

using namespace platform;

namespace game {

std::shared_ptr<core::Button> AddButton::addTo(const Parts& parts) const {
  auto button = parts.button(place, texture, press);
  double right = button->width();
  if (area.x > 0) {
    auto around = button->add(make<Box>(area.x, area.y), 0);
    around->x = right - area.x;
    around->alpha = 0;
  }
  Parts::tip(*button, tip);
  return button;
}

void AddButton::openShop(const OpenPanelEvent::Type& shop, const Value& initObj) {
  if (Context::isUnidentified() || !Context::isOnline()) return tellOffline();
  Context::dispatcher()->send(shop, {.initObj = initObj});
}

}  // namespace game
