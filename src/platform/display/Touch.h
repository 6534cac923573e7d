#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/display/Node.h"

namespace platform {

enum class Phase : uint8_t {
  hover,  // the mouse without its button; never on touch screens
  began,
  moved,
  ended
};

// A finger or the mouse. From "began" to "ended" it belongs to the node where it began, wherever it moves.
struct Touch {
  int finger = 0;
  Phase phase = Phase::hover;
  Point at, before, start;  // on the stage
  int taps = 1;             // 2 for the second one of a double tap
  std::shared_ptr<Node> target;

  double distance() const { return (at - start).length(); }  // from its start
  Point in(const Node& space) const { return space.fromStage(at); }
  Point beforeIn(const Node& space) const { return space.fromStage(before); }
};

// Goes to the node that was hit and to all that hold it. A node that the pointer leaves gets one more, which
// holds no touch on it.
struct TouchEvent {
  static constexpr EventType<TouchEvent> TOUCH{"touch"};
  std::vector<Touch> touches;

  const Touch* on(const Node& node) const;  // the first one on it or on anything inside it
  const Touch* on(const Node& node, Phase phase) const;
};

}  // namespace platform
