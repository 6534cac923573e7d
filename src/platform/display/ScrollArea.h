#pragma once

#include "platform/display/Container.h"
#include "platform/display/Touch.h"
#include "platform/display/WindowStage.h"

namespace platform {

// Shows a part of content that is taller than the area. It scrolls up and down and stops at the ends. On
// phones the content is dragged and the bar floats over it while it moves; with a mouse the bar stands fixed
// and is dragged itself.
class ScrollArea : public Container {
 public:
  enum class Bar { floating, fixed };
  ScrollArea(double width, double height, Bar bar);

  Container& content() { return *_content; }
  // Pictures of the bar; both are stretched to their length. Without them there is none.
  void bar(std::shared_ptr<Node> track, std::shared_ptr<Node> thumb);
  void resize(double width, double height);

  double position() const { return -_content->y; }
  void position(double value);  // held in range
  double most() const;          // how far it can scroll

 protected:
  void made() override;

 private:
  void onTouch(const TouchEvent& event);
  void onStage() { stage()->on<&ScrollArea::onWheel>(WindowEvent::WHEEL, *this); }
  void onWheel(const WindowEvent& event);
  void glide(double seconds);
  void placeBar(double most);

  Bar _bar;
  double _width, _height;
  std::shared_ptr<Container> _content;
  std::shared_ptr<Node> _ground, _track, _thumb;
  bool _dragging = false, _draggingThumb = false, _over = false;
  double _speed = 0, _moved = 0;  // units a second; since the touch began
  double _stepped = 0;            // in this frame
};

}  // namespace platform
