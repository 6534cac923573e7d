#include "core/ui/TouchSheet.h"

#include <cmath>

#include "platform/Machine.h"

using namespace platform;

namespace core {
namespace {

constexpr double throwFactor = 10, restDistance = 10;
constexpr double scrollTime = 0.3, wheelStep = 40;
constexpr double stepLasts = 0.1;      // seconds; a finger that has rested since throws nothing
constexpr double buttonsLetGoAt = 20;  // dragged this far, the buttons in the content are pressed no more

}  // namespace

TouchSheet::TouchSheet(std::shared_ptr<Node> contents, const Rect& viewPort, int scrollerTolerance,
                       double zoomTolerance, bool clip, bool useAdvancedCalcs)
    : _contents(std::move(contents)),
      _viewPort(viewPort),
      _scrollerTolerance(scrollerTolerance),
      _zoomTolerance(zoomTolerance),
      _clip(clip),
      _useAdvCalcs(useAdvancedCalcs) {}

void TouchSheet::made() {
  Container::made();
  add(_contents);
  if (_clip) clip = _viewPort;
  on<&TouchSheet::onTouch>(TouchEvent::TOUCH, *this);
  on<&TouchSheet::round>(CHANGE, *this);
  on<&TouchSheet::onStage>(ADDED_TO_STAGE, *this);
}

void TouchSheet::enabled(bool value) {
  _enabled = value;
  if (_drag) _drag->finger = -1;
  send(CHANGE);
}

void TouchSheet::viewport(const Rect& value) {
  _viewPort = value;
  if (_clip) clip = _viewPort;
  zoomOutAndReset();
}

void TouchSheet::contents(std::shared_ptr<Node> contents) {
  halt();
  remove(*_contents);
  _contents = add(std::move(contents));
}

TouchSheet::Point TouchSheet::scrollPos() const {
  Rect r = contentBounds();
  auto share = [](double way, double most) { return most != 0 ? way / most : 0; };
  return {share(_viewPort.x - r.x, r.width - _viewPort.width),
          share(_viewPort.y - r.y, r.height - _viewPort.height)};
}

void TouchSheet::moveToTop() {
  halt();
  _contents->y = 0;
}

void TouchSheet::moveToBottom() {
  halt();
  _contents->y = _viewPort.bottom() - _contents->height();
}

// Before the content is placed: its glide ends, and a finger that drags it goes on from the new place.
void TouchSheet::halt() {
  if (_glide) _glide->kill();
  if (_drag) _drag->finger = -1;
}

void TouchSheet::round() {
  if (!ROUND_COORDINATES) return;
  _contents->x = roundHalfUp(_contents->x);
  _contents->y = roundHalfUp(_contents->y);
}

// Where the content may stand. The order counts: content that is too small ends at the right and at the
// bottom.
TouchSheet::End TouchSheet::clamp(Rect& r, double tolerance, bool reports) const {
  r.y -= std::max(0.0, std::trunc(r.y + topBoundaryPoint.y));
  double left = _viewPort.x + tolerance, right = _viewPort.right() - tolerance;
  double top = _viewPort.y + tolerance, bottom = _viewPort.bottom() - tolerance;
  r.x = std::min(r.x, left);
  if (r.right() < right) r.x = right - r.width;
  if (roundHalfUp(r.y) > top) {
    r.y = top;
    if (reports) return End::top;
  }
  if (roundHalfUp(r.bottom()) < bottom) {
    r.y = bottom - r.height;
    if (reports) return End::bottom;
  }
  return End::none;
}

void TouchSheet::place(const Rect& corner) {
  Rect now = contentBounds();
  _contents->x += corner.x - now.x;
  _contents->y += corner.y - now.y;
}

void TouchSheet::moveTo(const Rect& corner, double seconds) {
  Node& c = *_contents;
  Rect now = contentBounds();
  _glide =
      machine().tweens.to(c, seconds, {{&c.x, c.x + corner.x - now.x}, {&c.y, c.y + corner.y - now.y}},
                          {.update = {*this, [this] { round(); }}, .done = {*this, [this] { arrive(); }}});
}

void TouchSheet::arrive() {
  send(CHANGE);
  send(COMPLETE);
}

void TouchSheet::report(End end) { send(ScreenEvent::CONTENT_BOUNDS_ADJUSTED, {.vBoundsCode = int(end)}); }

void TouchSheet::onTouch(const TouchEvent& event) {
  std::vector<const Touch*> fingers;
  _pointer.reset();
  for (const Touch& touch : event.touches) {
    if (!contains(touch.target.get())) continue;
    if (touch.finger == 0) _pointer = touch.at;
    if (touch.phase != Phase::hover) fingers.push_back(&touch);
  }
  if (!_enabled || !stage() || fingers.empty()) return;
  if (fingers.size() > 1) {
    if (_drag) _drag->finger = -1;
    if (fingers.size() == 2 && !_lockZoom) pinch(*fingers[0], *fingers[1]);
    return;
  }
  const Touch& touch = *fingers[0];
  if (touch.phase == Phase::began)
    begin(touch);
  else if (_drag && touch.phase == Phase::moved)
    drag(touch);
  else if (_drag && touch.phase == Phase::ended)
    letGo();
}

void TouchSheet::begin(const Touch& touch) {
  halt();
  Rect corner = contentBounds();
  _drag = {touch.finger, touch.in(*this), {corner.x, corner.y}};
}

void TouchSheet::drag(const Touch& touch) {
  if (_drag->finger != touch.finger) begin(touch);
  Point way = touch.in(*this) - _drag->touch;
  if (way.length() > MIN_DRAG_DISTANCE) _drag->moving = true;
  if (!_drag->moving) return;
  _drag->step = touch.in(*this) - touch.beforeIn(*this);
  _drag->stepped = machine().clock.now();
  Rect corner = contentBounds();
  corner.x = _drag->corner.x + way.x;
  corner.y = _drag->corner.y + way.y;
  clamp(corner, 2 * _scrollerTolerance, false);
  place(corner);
  if (way.length() > buttonsLetGoAt && !std::exchange(_drag->claimed, true)) stage()->claim(*this);
  send(CHANGE);
}

void TouchSheet::letGo() {
  Drag last = *std::exchange(_drag, std::nullopt);
  Rect now = contentBounds(), corner = now;
  if (last.step.length() > MIN_THROW_DISTANCE && machine().clock.now() - last.stepped < stepLasts) {
    corner.x += throwFactor * last.step.x;
    corner.y += throwFactor * last.step.y;
  }
  End end = clamp(corner, _scrollerTolerance, _useAdvCalcs);
  if (end != End::none) return report(end);  // the content stays
  if (Point{corner.x - now.x, corner.y - now.y}.length() > restDistance)
    return moveTo(corner, THROW_INERTIA_DELAY);
  place(corner);
  arrive();
}

void TouchSheet::scroll(Point delta, bool tweened, bool directCall, bool preventAutoAdjust) {
  if (!_enabled) return;
  halt();
  Rect corner = contentBounds();
  corner.x += delta.x;
  corner.y += delta.y;
  End end = clamp(corner, _scrollerTolerance, _useAdvCalcs && directCall);
  if (end != End::none && !preventAutoAdjust) {
    enabled(false);
    report(end);
  }
  if (tweened) {
    moveTo(corner, scrollTime);
  } else {
    place(corner);
    send(COMPLETE);
  }
  send(CHANGE);
}

void TouchSheet::zoomOutAndReset() {
  halt();
  Node& c = *_contents;
  c.pivotX = c.pivotY = 0;
  double width = c.width() / c.scaleX, height = c.height() / c.scaleY;
  if (width > 0 && height > 0)
    c.scaleX = c.scaleY = std::max(_viewPort.width / width, _viewPort.height / height);
  c.x = c.y = 0;
  send(CHANGE);
}

void TouchSheet::autoZoom(Point pos, bool tweened, bool preventAutoAdjust) {
  zoomOutAndReset();
  if (_lockZoom)
    scroll(
        {_viewPort.width / 2 - pos.x * _contents->scaleX, _viewPort.height / 2 - pos.y * _contents->scaleY},
        tweened, false, preventAutoAdjust);
  send(CHANGE);
}

// Zooms round a point of the content, which stands at a point of the sheet.
void TouchSheet::zoom(Point fixed, Point at, double scale) {
  halt();
  Node& c = *_contents;
  c.pivotX = fixed.x, c.pivotY = fixed.y;
  c.x = at.x, c.y = at.y;
  c.scaleY = c.scaleX *= scale;
  limitZoom();
  Rect corner = contentBounds();
  clamp(corner, _scrollerTolerance, false);
  place(corner);
  send(CHANGE);
}

void TouchSheet::limitZoom() {
  Node& c = *_contents;
  bool tall = c.height() > c.width();
  double& scale = tall ? c.scaleX : c.scaleY;
  scale = std::min(scale, 1 + _zoomTolerance);
  double size = tall ? c.width() : c.height();
  double least = (tall ? _viewPort.width : _viewPort.height) - 2 * _scrollerTolerance - size * _zoomTolerance;
  if (size < least) tall ? c.width(least) : c.height(least);
  (tall ? c.scaleY : c.scaleX) = scale;
}

void TouchSheet::pinch(const Touch& one, const Touch& other) {
  Point before = (one.beforeIn(*_contents) + other.beforeIn(*_contents)) * 0.5;
  Point now = (one.in(*this) + other.in(*this)) * 0.5;
  double from = (one.before - other.before).length(), to = (one.at - other.at).length();
  if (from > 0) zoom(before, now, 0.9 + 0.1 * to / from);
}

void TouchSheet::onWheel(const WindowEvent& event) {
  if (!_enabled || !_pointer || !stage()) return;
  if (!contains(stage()->hit(*_pointer))) return;  // something has come to lie over it
  if (_lockZoom) return scroll({0, event.delta * wheelStep});
  if (machine().tweens.moves(_contents->x)) return;
  _drag.reset();
  zoom(_contents->fromStage(*_pointer), fromStage(*_pointer), 1 + event.delta / 100);
}

}  // namespace core
