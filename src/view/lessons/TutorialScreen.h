#pragma once

#include <string>
#include <vector>

#include "platform/base/Fields.h"
#include "platform/display/Image.h"

namespace game {

// The dark of a lesson. It takes all touches but those in its bubbles, which go to what lies below.
class TutorialScreen : public platform::Image {
 public:
  static constexpr double DEFAULT_RECT_RADIUS = 8;
  struct Bubble {
    std::string type;  // "ellipse"; all others are rectangles
    double x = 0, y = 0, width = 0, height = 0, rectRadius = DEFAULT_RECT_RADIUS;

    platform::Rect rect() const { return {x, y, width, height}; }
    void fields(platform::Fields& f) {
      f("type", type), f("x", x), f("y", y), f("width", width), f("height", height);
      f("rectRadius", rectRadius);
    }
  };

  explicit TutorialScreen(platform::Region texture) : Image(std::move(texture)) {}
  std::vector<Bubble> bubbles;

  bool isInBubble(platform::Point point) const;
  Node* hitTest(platform::Point local) override;
};

}  // namespace game
