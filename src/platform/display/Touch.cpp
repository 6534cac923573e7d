#include "platform/display/Touch.h"

namespace platform {

const Touch* TouchEvent::on(const Node& node) const {
  for (const Touch& touch : touches)
    if (node.contains(touch.target.get())) return &touch;
  return nullptr;
}

const Touch* TouchEvent::on(const Node& node, Phase phase) const {
  for (const Touch& touch : touches)
    if (touch.phase == phase && node.contains(touch.target.get())) return &touch;
  return nullptr;
}

}  // namespace platform
