#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "platform/display/Node.h"

namespace core {

// Values of a node's properties by name: {{"y", -700}, {"alpha", 0}}.
using Properties = std::vector<std::pair<std::string_view, double>>;

inline std::vector<platform::Goal> goals(platform::Node& node, const Properties& properties) {
  std::vector<platform::Goal> goals;
  for (auto& [name, value] : properties) goals.push_back(node.goal(name, value));
  return goals;
}

// Where something comes from, or goes to. Without properties it doesn't move.
struct Pose {
  Properties properties;
  double delay = 0;
  platform::Ease ease = platform::ease::quadOut;
};

// How a panel comes in and goes out. Without a pose for the way out it goes as it came.
struct Transition {
  Pose open, close;
};

}  // namespace core
