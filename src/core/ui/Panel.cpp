#include "core/ui/Panel.h"

using namespace platform;

namespace core {

void Panel::init() {
  send(PanelEvent::ON_CREATE, {this});
  createChildren();
}

void Panel::createChildren() {
  _ready = true;
  send(PanelEvent::ON_CONTENT_READY, {this});
}

void Panel::close(Call<> onClose) {
  if (onClose || _leaving != Leaving::forGood) _onClose = std::move(onClose);
  send(PanelEvent::ON_CLOSE, {this});
}

void Panel::shiftAllChildren(int dx, int dy) {
  for (auto& child : children()) child->x += dx, child->y += dy;
}

Node* Panel::hitTest(Point local) {
  Node* hit = Container::hitTest(local);
  return hit && _tween && _tween->active() ? parent() : hit;
}

void Panel::onDispose() {
  send(PanelEvent::ON_REMOVE, {this});
  Container::onDispose();
}

void Panel::afterDispose() {
  Container::afterDispose();
  initObj = {};
  _tween = nullptr;
  auto onClose = std::exchange(_onClose, {});
  onClose.owner() == this ? onClose.lastly() : onClose();
}

}  // namespace core
