#include "view/endless/GiftBox.h"

#include "controller/Context.h"
#include "model/EndGameLoopModel.h"
#include "platform/Machine.h"
#include "util/ClipUtils.h"
#include "view/endless/TooltipEGL.h"
#include "view/parts/BoosterToolTip.h"

using namespace platform;

namespace game {

GiftBox::GiftBox(Container& holder, const TimelineClip& thermometer, int number)
    : view(ClipUtils::getClipElement(&thermometer, "gift" + std::to_string(number))),
      _holder(holder),
      _number(number) {}

void GiftBox::made() {
  Owner::made();
  if (view) view->on<&GiftBox::onTouch>(TouchEvent::TOUCH, *this);
}

void GiftBox::onDispose() {
  machine().clock.cancel(_timer);
  removeTooltip();
}

void GiftBox::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*view);
  if (touch && touch->phase != Phase::began && touch->phase != Phase::ended) return;
  bool pressed = touch && touch->phase == Phase::began;
  machine().clock.cancel(_timer);
  _timer = machine().clock.after(BoosterToolTip::TOOLTIP_DELAY_TIME,
                                 {*this, [this, pressed] { pressed ? showTooltip() : removeTooltip(); }});
}

void GiftBox::showTooltip() {
  if (_toolTip) return;
  _toolTip = _holder.add(make<TooltipEGL>(Context::endGameLoopModel().rewards()[_number - 1]));
  Rect box = view->bounds(&_holder), tip = _toolTip->bounds(&_holder);
  _toolTip->x += box.x + (box.width - tip.width) / 2 - tip.x;
  _toolTip->y += box.y - tip.height - tip.y;
}

void GiftBox::removeTooltip() {
  if (_toolTip) _toolTip->dispose();
  _toolTip = nullptr;
}

}  // namespace game
