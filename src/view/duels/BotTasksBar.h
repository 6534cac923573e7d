#pragma once

#include "events/GameEvent.h"
#include "view/level/TasksBar.h"

namespace game {

// The same goals for the opponent of a duel. What he collects counts at once; a picture flies from him.
class BotTasksBar : public TasksBar {
 protected:
  void listen() override;
  int missing(size_t place) const override;

 private:
  void onAction(const GameEvent& event);

  std::vector<int> _missing;  // by goal, from his first action for it
  double _flyingDelay = 0;
  int _prevTaskTarget = 0;
  int _moves = 0;  // he had left
};

}  // namespace game
