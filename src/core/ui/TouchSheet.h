#pragma once

#include "core/events/ScreenEvent.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"
#include "platform/display/WindowStage.h"

namespace core {

// Holds something larger than the part of it that can be seen, and lets the player move it: by dragging and
// throwing, and zoom it by two fingers or the wheel. At rest it fills its view port, but for the tolerance.
class TouchSheet : public platform::Container {
 public:
  using Point = platform::Point;
  using Rect = platform::Rect;

  static constexpr platform::EventType<> CHANGE{"change"};  // the content moved, or the sheet's state changed
  static constexpr platform::EventType<> COMPLETE{"complete"};  // the content has reached its place

  static constexpr bool ROUND_COORDINATES = true;
  static constexpr double THROW_INERTIA_DELAY = 0.45;  // seconds that it glides
  static constexpr double MIN_DRAG_DISTANCE = 3, MIN_THROW_DISTANCE = 5;

  // With `useAdvancedCalcs` it tells by ScreenEvent::CONTENT_BOUNDS_ADJUSTED that the upper or lower end was
  // met.
  TouchSheet(std::shared_ptr<Node> contents, const Rect& viewPort, int scrollerTolerance = 0,
             double zoomTolerance = 0, bool clip = false, bool useAdvancedCalcs = true);

  // When the content meets an end, the sheet is disabled until its owner enables it again; not with
  // `preventAutoAdjust`. Without `directCall` ends don't count.
  void scroll(Point delta, bool tweened = false, bool directCall = true, bool preventAutoAdjust = false);
  // Zooms out; a sheet with a locked zoom then shows this point.
  void autoZoom(Point pos, bool tweened = false, bool preventAutoAdjust = false);
  void zoomOutAndReset();
  void moveToTop();
  void moveToBottom();

  bool enabled() const { return _enabled; }
  void enabled(bool value);
  void lockZoom(bool value) { _lockZoom = value; }
  const Rect& viewport() const { return _viewPort; }
  void viewport(const Rect& value);
  Node& contents() const { return *_contents; }
  void contents(std::shared_ptr<Node> contents);
  int scrollerTolerance() const { return _scrollerTolerance; }
  void scrollerTolerance(int value) { _scrollerTolerance = value; }
  double zoomTolerance() const { return _zoomTolerance; }
  void zoomTolerance(double value) { _zoomTolerance = value; }
  Rect contentBounds() const { return _contents->bounds(this); }
  Point scrollPos() const;  // 0 at the start, 1 at the end of each direction

  Point topBoundaryPoint;  // this point of the content stays at or above the sheet's top
  Point boundingPoint;     // for the owner

 protected:
  void made() override;

 private:
  enum class End { none = 0, top = 1, bottom = -1 };
  struct Drag {
    int finger;           // -1: the next finger that moves begins a new drag
    Point touch, corner;  // where it began
    Point step;           // the last one
    double stepped = 0;   // when that was
    bool moving = false, claimed = false;
  };

  void onTouch(const platform::TouchEvent& event);
  void onWheel(const platform::WindowEvent& event);
  void onStage() { stage()->on<&TouchSheet::onWheel>(platform::WindowEvent::WHEEL, *this); }
  void begin(const platform::Touch& touch);
  void drag(const platform::Touch& touch);
  void letGo();
  void pinch(const platform::Touch& one, const platform::Touch& other);
  void zoom(Point fixed, Point at, double scale);
  void limitZoom();

  End clamp(Rect& corner, double tolerance, bool reports) const;
  void halt();
  void place(const Rect& corner);
  void moveTo(const Rect& corner, double seconds);
  void report(End end);
  void arrive();
  void round();

  std::shared_ptr<Node> _contents;
  Rect _viewPort;
  int _scrollerTolerance;
  double _zoomTolerance;
  bool _clip, _useAdvCalcs, _enabled = true, _lockZoom = false;
  std::optional<Drag> _drag;
  std::optional<Point> _pointer;  // of the mouse, while it is over the sheet
  std::shared_ptr<platform::Tween> _glide;
};

}  // namespace core
