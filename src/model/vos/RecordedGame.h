#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "model/vos/PlayerActionVO.h"

namespace game {

// A duel as somebody has played it: the server keeps it, and others meet it as their opponent. Both read it
// here, since anybody may have sent it.
struct RecordedGame {
  static constexpr int LONGEST_PAUSE = 20000;  // milliseconds; an opponent doesn't ponder any longer

  int recordId = 0, levelId = 0;
  std::vector<std::shared_ptr<PlayerActionVO>> actions;

  explicit RecordedGame(const platform::Value& record = {}) {
    platform::Fields::fill(*this, record);
    std::map<std::pair<std::string, int>, int> left;
    for (const platform::Value& data : record["data"].items()) {
      if (!data.isMap()) continue;
      auto& action = *actions.emplace_back(std::make_shared<PlayerActionVO>(data));
      action.time = std::clamp(action.time, 0, LONGEST_PAUSE);
      // An item that brings its goal no further isn't shown.
      int color = action.type == TaskVO::COLLECT_ITEMS_TASK ? action.color : 0;
      auto [goal, isFirst] = left.try_emplace({action.type, color}, action.taskCounter);
      if (!isFirst && std::exchange(goal->second, action.taskCounter) == action.taskCounter)
        action.type.clear();
    }
  }
  void fields(platform::Fields& f) { f("recordId", recordId), f("levelId", levelId); }

  double time() const {  // milliseconds; the first action comes at once, whenever it was recorded
    double time = 0;
    for (const auto& action : actions)
      if (action != actions.front()) time += action->time;
    return time;
  }
  // What share of the points he has reached; none when nobody can have played so. Points come from the
  // level's goals alone: `scoring` tells by their types what each item brings. Half of them may fall at once,
  // but the last ones take their time. However quick somebody was, and whatever luck he had, all took him
  // two seconds for each of the level's moves, and nobody needs more than the longest pause.
  std::optional<double> reached(int moves, const std::vector<std::shared_ptr<TaskVO>>& goals,
                                const platform::Value& scoring) const {
    constexpr double timeOfMove = 2000;
    double most = 0, met = 0, time = timeOfMove, share = 0;
    std::map<const TaskVO*, int> left;
    for (const auto& goal : goals) {
      left[goal.get()] = goal->amount;
      most += goal->amount * scoring[goal->taskType].number(0);
    }
    for (const auto& action : actions) {
      if (action != actions.front()) time += action->time;
      bool isKnown = action->type.empty();
      for (auto& [goal, items] : left) {
        if (!action->isFor(*goal)) continue;
        if (action->taskCounter < 0 || action->taskCounter > items) return {};
        met += (items - action->taskCounter) * scoring[goal->taskType].number(0);
        items = action->taskCounter;
        isKnown = true;
      }
      if (!isKnown || action->scores < 0 || action->scores > most || action->moves < 0 ||
          action->moves > 3 * moves)
        return {};
      share = std::max(share, std::max<double>(met, action->scores) / most);
      if (time < share * share * share * moves * timeOfMove) return {};
    }
    if (time > timeOfMove + double(moves) * LONGEST_PAUSE) return {};
    return share;
  }
};

}  // namespace game
