#pragma once

#include <vector>

#include "platform/device/Window.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"

namespace platform {

struct FrameEvent {
  static constexpr EventType<FrameEvent> FRAME{"enterFrame"};
  double seconds = 0;  // since the last one
};

// The top of a display tree, with a logical size of its own, shown in a rectangle of the window's pixels.
class Stage : public Container {
 public:
  Stage(double width, double height) : stageWidth(width), stageHeight(height) {}

  double stageWidth, stageHeight;
  Viewport viewport;
  uint32_t colour = 0;         // 0xRRGGBB
  bool severalFingers = true;  // else all but the first are ignored

  // A pointer's news in window pixels: finds the node and sends the touch events.
  void pointer(const Pointer& pointer);
  // A touch that began inside the node is the node's own from now on: what is deeper hears that it has left.
  void claim(const Node& node);
  Point toUnits(Point pixels) const;
  Node* hit(Point stage) { return hitTest(stage); }
  bool overHand() const { return _overHand; }  // the mouse is over a node that wants the hand cursor

 protected:
  Stage* asStage() override { return this; }
  Node* hitTest(Point local) override;  // the root where nothing else is: it hears every touch

 private:
  using Way = std::vector<std::weak_ptr<Node>>;  // a node and all that hold it
  struct Held {
    Touch touch;         // without its target
    Way way;             // as it was when the touch began
    double tapped = -1;  // when the last tap began, for quick repeated ones
  };
  bool follow(Held& held, Pointer::Phase phase, Way& left);  // whether anybody is to hear of it
  void tell(const Held& held, const Way& left);
  static Way wayUp(Node* from);
  std::shared_ptr<Node> targetOf(const Way& way);
  static bool pressed(const Touch& touch) {
    return touch.phase == Phase::began || touch.phase == Phase::moved;
  }

  std::vector<Held> _held;
  bool _overHand = false;
};

}  // namespace platform
