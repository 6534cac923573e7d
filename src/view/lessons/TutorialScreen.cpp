#include "view/lessons/TutorialScreen.h"

#include <algorithm>

using namespace platform;

namespace game {

bool TutorialScreen::isInBubble(Point point) const {
  return std::ranges::any_of(bubbles, [point](const Bubble& bubble) {
    if (!bubble.rect().contains(point)) return false;
    double x = (point.x - bubble.x) / bubble.width * 2 - 1, y = (point.y - bubble.y) / bubble.height * 2 - 1;
    return bubble.type != "ellipse" || x * x + y * y <= 1;
  });
}

Node* TutorialScreen::hitTest(Point local) {
  if (bubbles.empty()) return Image::hitTest(local);
  return isInBubble(local) ? nullptr : this;
}

}  // namespace game
