#pragma once

#include <span>
#include <string_view>

namespace game {

struct ScoreEvent;

// What the game has to know of a kind of goal: one row of the table in TaskKind.cpp. Only the difficulty
// steering has further rules for some kinds (RequiredMatches, PredictionSystem).
struct TaskKind {
  std::string_view taskType;
  std::string_view icon, tip;  // the picture "tasks/..." and the text "tooltip_task_..."
  std::string_view reason;     // the ScoreEvent that brings an item
  int color = 0;               // of an item; 0: any
  std::string_view cover;      // the kind of cover that counts; empty: any

  static std::span<const TaskKind> all();
  static TaskKind of(std::string_view taskType);  // an unknown kind has only its type

  bool takes(const ScoreEvent& event, std::string_view name) const;
};

}  // namespace game
