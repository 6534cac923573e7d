#include "core/ui/HoverTip.h"

#include <algorithm>
#include <cmath>

#include "core/managers/PopUpManager.h"
#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"
#include "platform/display/Stage.h"

using namespace platform;

namespace core {
namespace {

template <class T>
std::weak_ptr<T> weak(T* node) {
  return node ? std::static_pointer_cast<T>(node->shared_from_this()) : nullptr;
}

}  // namespace

HoverTip::HoverTip(Node& target, std::shared_ptr<Node> tip, Container* space, const ToolTipOptions& options)
    : _target(weak(&target)),
      _tip(std::move(tip)),
      _space(weak(space)),
      _parent(weak(options.parent ? options.parent : ToolTip::DEFAULT_PARENT)),
      _align(options.align.empty() ? ToolTip::DEFAULT_ALIGN : options.align),
      _offset(options.offset.value_or(ToolTip::DEFAULT_OFFSET)),
      _delay(options.delay > -1 ? options.delay : ToolTip::TOOLTIP_DELAY) {}

void HoverTip::made() {
  Owner::made();
  _tip->touchable = false;
  _tip->removeFromParent();
  _target.lock()->on<&HoverTip::onTouch>(TouchEvent::TOUCH, *this);
}

void HoverTip::onDispose() {
  if (_tip) _tip->dispose();
  _tip = nullptr;
}

void HoverTip::release() {
  machine().tweens.killAll(*_tip);
  _tip = nullptr;
}

void HoverTip::check() {
  auto target = _target.lock();
  if (!target || target->disposed())
    dispose();
  else if (_shown && !(target->stage() && target->contains(target->stage()->hit(_pointer))))
    hide();
}

void HoverTip::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*_target.lock());
  bool hovers = touch && (touch->phase == Phase::hover ||
                          (touch->phase == Phase::began && PopUpManager::TOOLTIPS_FOR_MOBILE));
  if (!hovers) return hide();
  show();
  place(_pointer = touch->at);
}

void HoverTip::show() {
  auto parent = _parent.lock();
  if (!parent || std::exchange(_shown, true)) return;
  machine().tweens.killAll(*_tip);  // it may still be fading
  parent->add(_tip);
  _tip->alpha = 1;
  machine().tweens.from(*_tip, ToolTip::TOOLTIP_FADE_TIME, {{&_tip->alpha, 0}},
                        {.delay = _delay, .ease = ToolTip::TOOLTIP_FADE_EASING});
}

void HoverTip::hide() {
  if (!std::exchange(_shown, false)) return;
  machine().tweens.killAll(*_tip);
  machine().tweens.to(*_tip, ToolTip::TOOLTIP_FADE_TIME, {{&_tip->alpha, 0}},
                      {.ease = ToolTip::TOOLTIP_FADE_EASING,
                       .done = {*_tip, [tip = _tip.get()] { tip->removeFromParent(); }}});
}

void HoverTip::place(Point pointer) {
  auto space = _space.lock();
  const Stage* stage = space ? space->stage() : nullptr;
  if (!stage) return;
  double width = _tip->width(), height = _tip->height();
  size_t joint = std::min(_align.find('-'), _align.size());
  std::string_view across = std::string_view(_align).substr(0, joint),
                   down = std::string_view(_align).substr(std::min(joint + 1, _align.size()));
  // The lower edge would push it onto what it tells about.
  if (down == AlignUtil::ALIGN_BOTTOM && pointer.y + height > stage->stageHeight) down = AlignUtil::ALIGN_TOP;
  Point at;
  if (across == AlignUtil::ALIGN_LEFT) at.x = pointer.x - width - _offset.x;
  if (across == AlignUtil::ALIGN_CENTER) at.x = pointer.x - width / 2;
  if (across == AlignUtil::ALIGN_RIGHT) at.x = pointer.x + _offset.x;
  if (down == AlignUtil::ALIGN_TOP) at.y = pointer.y - height - _offset.y;
  if (down == AlignUtil::ALIGN_MIDDLE) at.y = pointer.y - height / 2;
  if (down == AlignUtil::ALIGN_BOTTOM) at.y = pointer.y + _offset.y;
  at = space->fromStage({std::trunc(at.x), std::trunc(at.y)});
  _tip->x = std::max(std::min(at.x, stage->stageWidth - width), 0.0);
  _tip->y = std::max(std::min(at.y, stage->stageHeight - height), 0.0);
}

}  // namespace core
