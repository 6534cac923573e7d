#pragma once

#include "platform/display/Node.h"

namespace game {

// From now on the node grows and turns about its middle. It doesn't move.
inline void pivotToMiddle(platform::Node& node) {
  platform::Rect own = node.bounds(nullptr);
  platform::Point middle{own.x + own.width / 2, own.y + own.height / 2};
  platform::Point place = node.matrix()(middle);
  node.pivotX = middle.x, node.pivotY = middle.y;
  node.x = place.x, node.y = place.y;
}

}  // namespace game
