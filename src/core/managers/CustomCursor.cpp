#include "core/managers/CustomCursor.h"

#include <algorithm>
#include <vector>

#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"
#include "platform/device/Window.h"
#include "platform/display/Touch.h"

using namespace platform;

namespace core {
namespace {

class Cursor : public Owner {
 public:
  Cursor(Node& target, std::shared_ptr<Node> cursor, Point offset, bool hidePointer)
      : _target(target),
        _alive(target.weak_from_this()),
        _cursor(std::move(cursor)),
        _offset(offset),
        _hidePointer(hidePointer) {}

  bool isOn(const Node& target) const { return &_target == &target; }

  void follow() { _target.on<&Cursor::onTouch>(TouchEvent::TOUCH, *this); }
  void pause() {
    _target.off<&Cursor::onTouch>(TouchEvent::TOUCH, *this);
    hide();
  }
  void show(Point at) {
    Container* layer =
        CustomCursor::CURSORS_LAYER ? CustomCursor::CURSORS_LAYER : dynamic_cast<Container*>(&_target);
    if (!layer) return;
    if (_cursor->parent() != layer) layer->add(_cursor);
    at = AlignUtil::localToLocal(&_target, layer, at) + _offset;
    _cursor->x = at.x, _cursor->y = at.y;
    if (_hidePointer) machine().window->showPointer(false);
  }
  void hide() {
    _cursor->removeFromParent();
    if (_hidePointer) machine().window->showPointer(true);
  }

 protected:
  void made() override {
    Owner::made();
    _cursor->touchable = false;
    follow();
    machine().tweens.each({*this, [this] {
                             if (_alive.expired() || _target.disposed())
                               CustomCursor::removeCustomCursor(_target);
                           }});
  }
  void onDispose() override { hide(); }

 private:
  void onTouch(const TouchEvent& event) {
    const Touch* touch = event.on(_target, Phase::hover);
    touch ? show(touch->in(_target)) : hide();
  }

  Node& _target;
  std::weak_ptr<Owner> _alive;
  std::shared_ptr<Node> _cursor;
  Point _offset;
  bool _hidePointer;
};

std::vector<std::shared_ptr<Cursor>> cursors;

Cursor* find(const Node& target) {
  auto found = std::ranges::find_if(cursors, [&](auto& cursor) { return cursor->isOn(target); });
  return found == cursors.end() ? nullptr : found->get();
}

}  // namespace

void CustomCursor::setCustomCursor(Node& target, std::shared_ptr<Node> cursor, Point offset,
                                   bool hidePointer) {
  removeCustomCursor(target);
  cursors.push_back(make<Cursor>(target, std::move(cursor), offset, hidePointer));
}

void CustomCursor::removeCustomCursor(const Node& target) {
  Cursor* cursor = find(target);
  if (!cursor) return;
  cursor->dispose();
  std::erase_if(cursors, [&](auto& each) { return each.get() == cursor; });
}

void CustomCursor::hideCursorTemporarely(const Node& target) {
  if (Cursor* cursor = find(target)) cursor->pause();
}

void CustomCursor::showCursorTemporarely(const Node& target, Point pos) {
  Cursor* cursor = find(target);
  if (!cursor) return;
  cursor->follow();
  cursor->show(pos);
}

}  // namespace core
