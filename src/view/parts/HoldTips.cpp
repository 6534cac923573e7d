#include "view/parts/HoldTips.h"

#include "controller/Context.h"
#include "platform/Machine.h"
#include "view/parts/BoosterToolTip.h"

using namespace platform;
using core::Button;

namespace game {

void HoldTips::watch(Button& button) {
  button.on(TouchEvent::TOUCH, {*this, [this, &button](const TouchEvent& event) { onTouch(event, button); }});
}

void HoldTips::onTouch(const TouchEvent& event, Button& button) {
  double delay = BoosterToolTip::TOOLTIP_DELAY_TIME;
  Clock& clock = machine().clock;
  const Touch* touch = event.on(button);
  if (touch && touch->phase == Phase::began) {
    clear();
    _touched = &button;
    if (!Context::isMobile()) return show(button);
    _timer = clock.after(delay, {button, [this, &button] { show(button); }});
  } else if (_touched == &button && (!touch || touch->phase == Phase::ended)) {
    _touched = nullptr;
    clock.cancel(_timer);
    _timer = clock.after(delay, {*this, [this] { clear(); }});
  }
}

void HoldTips::show(Button& button) {
  if (Context::isMobile()) button.letGo();
  _makeTip(button, _tip);
}

void HoldTips::clear() {
  machine().clock.cancel(_timer);
  _touched = nullptr;
  if (_tip) _tip->dispose();
  _tip = nullptr;
}

}  // namespace game
