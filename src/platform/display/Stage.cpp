#include "platform/display/Stage.h"

#include <algorithm>

#include "platform/Machine.h"

namespace platform {
namespace {
constexpr double repeatedTapSeconds = 0.5, repeatedTapReach = 25;
}  // namespace

Point Stage::toUnits(Point pixels) const {
  return {(pixels.x - viewport.x) * stageWidth / std::max(viewport.width, 1),
          (pixels.y - viewport.y) * stageHeight / std::max(viewport.height, 1)};
}

Node* Stage::hitTest(Point local) {
  if (Node* hit = Container::hitTest(local)) return hit;
  return count() ? children()[0].get() : this;
}

Stage::Way Stage::wayUp(Node* from) {
  Way way;
  for (Node* at = from; at; at = at->parent())
    way.push_back(std::static_pointer_cast<Node>(at->shared_from_this()));
  return way;
}

// The node where it began, or the nearest one that held it when that has left the stage since.
std::shared_ptr<Node> Stage::targetOf(const Way& way) {
  for (const auto& weak : way)
    if (auto node = weak.lock(); node && node->stage() == this) return node;
  return nullptr;
}

void Stage::pointer(const Pointer& pointer) {
  if (pointer.finger != 0 && !severalFingers) return;
  auto found = std::ranges::find(_held, pointer.finger, [](const Held& held) { return held.touch.finger; });
  if (found == _held.end()) found = _held.insert(_held.end(), {{.finger = pointer.finger}, {}, -1});
  Held& held = *found;
  Touch& touch = held.touch;
  touch.before = touch.at;
  touch.at = toUnits(pointer.at);
  Way left;  // what the pointer was on until now
  if (follow(held, pointer.phase, left)) tell(held, left);
}

bool Stage::follow(Held& held, Pointer::Phase phase, Way& left) {
  Touch& touch = held.touch;
  switch (phase) {
    case Pointer::Phase::left:
      if (pressed(touch)) return false;
      left = std::exchange(held.way, {});
      break;
    case Pointer::Phase::hover:
      left = std::exchange(held.way, wayUp(hit(touch.at)));
      touch.phase = Phase::hover;
      break;
    case Pointer::Phase::began: {
      left = std::exchange(held.way, wayUp(hit(touch.at)));
      double now = machine().clock.now();
      bool again = now - held.tapped < repeatedTapSeconds && touch.distance() < repeatedTapReach;
      touch.taps = again ? 2 : 1;
      if (!again) held.tapped = now;  // however fast one taps, some count
      touch.start = touch.before = touch.at;
      touch.phase = Phase::began;
      break;
    }
    case Pointer::Phase::moved:
      if (!pressed(touch) || touch.at == touch.before) return false;
      touch.phase = Phase::moved;
      break;
    case Pointer::Phase::ended:
      if (!pressed(touch)) return false;
      touch.phase = Phase::ended;
      break;
  }
  return true;
}

void Stage::tell(const Held& held, const Way& left) {
  TouchEvent event;
  for (Held& other : _held) {
    if (&other != &held) {
      if (!pressed(other.touch)) continue;
      other.touch.before = other.touch.at, other.touch.phase = Phase::moved;  // it rests
    }
    if (other.way.empty()) continue;
    event.touches.push_back(other.touch);
    event.touches.back().target = targetOf(other.way);
  }
  // Each node hears of it once, the deepest ones first.
  std::vector<std::shared_ptr<Node>> hearers;
  _overHand = false;
  for (const Way& way : {held.way, left})
    for (auto& weak : way)
      if (auto node = weak.lock(); node && std::ranges::find(hearers, node) == hearers.end())
        hearers.push_back(node);
  for (auto& weak : held.way)
    if (auto node = weak.lock()) _overHand |= node->handCursor;
  for (auto& node : hearers) node->send(TouchEvent::TOUCH, event);
}

void Stage::claim(const Node& node) {
  TouchEvent event;
  Way left;
  for (Held& held : _held) {
    if (!pressed(held.touch)) continue;
    auto own = std::ranges::find_if(held.way, [&](const auto& weak) { return weak.lock().get() == &node; });
    if (own == held.way.end()) continue;
    left.insert(left.end(), held.way.begin(), own);
    held.way.erase(held.way.begin(), own);
    event.touches.push_back(held.touch);
    event.touches.back().target = targetOf(held.way);
  }
  for (auto& weak : left)
    if (auto deeper = weak.lock()) deeper->send(TouchEvent::TOUCH, event);
}

}  // namespace platform
