#pragma once

#include "platform/base/Value.h"
#include "platform/display/Painter.h"

namespace platform {

// Changes how a node and all in it are drawn. One filter may serve several nodes, and may change at every
// frame.
class Filter : public Object {};

// Its changes add up in the order of the calls.
class ColourFilter : public Filter {
 public:
  ColourMatrix matrix = noColourChange;

  void reset() { matrix = noColourChange; }
  void brightness(double value);  // -1 to 1: a part added
  void contrast(double value);    // -1 = plain grey, 0 = as it is
  void saturation(double value);  // -1 = shades of grey
  void hue(double value);         // 1 = half a turn
};

// Light round the outline.
class GlowFilter : public Filter {
 public:
  uint32_t colour = 0xffff00;
  double alpha = 1, blur = 4;
};

}  // namespace platform
