#pragma once

#include <string>

#include "core/vos/GenericVO.h"
#include "model/vos/TaskVO.h"

namespace game {

// What a player did, as games against others are recorded and replayed.
class PlayerActionVO : public core::GenericVO {
 public:
  std::string action;   // "extraMoves", or none
  int color = 0;        // of a collected item
  std::string type;     // of the goal that it was collected for
  int moves = 0;        // left by then
  int scores = 0;       // by then
  int time = 0;         // milliseconds since the action before
  int taskCounter = 0;  // what the goal still needs

  explicit PlayerActionVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override {
    f("action", action), f("color", color), f("type", type), f("moves", moves), f("scores", scores);
    f("time", time), f("taskCounter", taskCounter);
  }
  bool isFor(const TaskVO& goal) const {
    return type == goal.taskType && (type != TaskVO::COLLECT_ITEMS_TASK || color == goal.target);
  }
};

}  // namespace game
