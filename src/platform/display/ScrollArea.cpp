#include "platform/display/ScrollArea.h"

#include "platform/Machine.h"
#include "platform/display/Box.h"

namespace platform {
namespace {
constexpr double dragFrom = 20;  // units a finger has to move before the content follows
constexpr double smallestThumb = 30;
constexpr double friction = 4;  // the glide's speed falls by this share a second
constexpr double wheelStep = 40;
}  // namespace

ScrollArea::ScrollArea(double width, double height, Bar bar) : _bar(bar), _width(width), _height(height) {
  _ground = add(make<Box>(width, height));
  _ground->alpha = 0;  // touches between the items drag too
  _content = add(make<Container>());
  resize(width, height);
}

void ScrollArea::made() {
  Container::made();
  on<&ScrollArea::onTouch>(TouchEvent::TOUCH, *this);
  on<&ScrollArea::onStage>(ADDED_TO_STAGE, *this);
  machine().tweens.each({*this, [this](double seconds) { glide(seconds); }});
}

void ScrollArea::resize(double width, double height) {
  _width = width, _height = height;
  clip = Rect{0, 0, width, height};
  _ground->width(width), _ground->height(height);
  position(position());
}

void ScrollArea::bar(std::shared_ptr<Node> track, std::shared_ptr<Node> thumb) {
  _track = add(std::move(track));
  _thumb = add(std::move(thumb));
  placeBar(most());
}

double ScrollArea::most() const {
  Rect r = _content->bounds(_content.get());
  return std::max(0.0, r.bottom() - _height);
}

void ScrollArea::position(double value) {
  double most = this->most();  // measures all content
  _content->y = -std::clamp(value, 0.0, most);
  placeBar(most);
}

void ScrollArea::placeBar(double most) {
  if (!_thumb) return;
  bool moving = _dragging || std::fabs(_speed) > 1;
  for (Node* part : {_track.get(), _thumb.get()}) {
    part->visible(most > 0 && (_bar == Bar::fixed || moving));
    part->x = _width - part->width();
  }
  double length = std::max(smallestThumb, _height * _height / (_height + most));
  _track->height(_height);
  _thumb->height(length);
  _thumb->y = most > 0 ? position() / most * (_height - length) : 0;
}

void ScrollArea::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*this);
  _over = touch != nullptr;
  if (!touch || touch->phase == Phase::hover) return;
  double step = touch->in(*this).y - touch->beforeIn(*this).y;
  if (touch->phase == Phase::began) {
    _draggingThumb = _thumb && _bar == Bar::fixed && _thumb->contains(touch->target.get());
    _dragging = false;
    _speed = _moved = _stepped = 0;
  } else if (touch->phase == Phase::moved) {
    _moved += step;
    if (_draggingThumb)
      return position(position() + step * most() / std::max(1.0, _height - _thumb->height()));
    if (_bar == Bar::fixed) return;
    if (!_dragging && std::fabs(_moved) <= dragFrom) return;
    if (!std::exchange(_dragging, true)) stage()->claim(*this);  // no button in it is pressed any more
    position(position() - step);
    _stepped -= step;
  } else {
    _dragging = _draggingThumb = false;
  }
}

void ScrollArea::onWheel(const WindowEvent& event) {
  if (_over) position(position() - event.delta * wheelStep);
}

void ScrollArea::glide(double seconds) {
  if (_dragging) {  // a finger that rests before it lets go throws nothing
    if (seconds > 0) _speed = (_speed + std::exchange(_stepped, 0) / seconds) / 2;
    return;
  }
  if (_speed == 0 && position() == 0) return;
  double way = _speed * seconds;
  _speed *= std::max(0.0, 1 - friction * seconds);
  if (std::fabs(_speed) < 5) _speed = 0;
  position(position() + way);  // also without a way: the content may have become shorter
}

}  // namespace platform
