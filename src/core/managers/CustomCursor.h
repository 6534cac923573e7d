#pragma once

#include <memory>

#include "platform/display/Container.h"

namespace core {

// Lets something follow the pointer while that hovers over a target. A target has one cursor.
class CustomCursor {
 public:
  using Node = platform::Node;
  using Point = platform::Point;

  inline static platform::Container* CURSORS_LAYER = nullptr;  // none: cursors lie in their targets

  static void setCustomCursor(Node& target, std::shared_ptr<Node> cursor, Point offset = {},
                              bool hidePointer = false);
  static void removeCustomCursor(const Node& target);
  // Hidden until it is shown again.
  static void hideCursorTemporarely(const Node& target);
  static void showCursorTemporarely(const Node& target, Point pos);  // in the target's units
};

}  // namespace core
