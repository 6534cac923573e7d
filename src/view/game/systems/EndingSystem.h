#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// Decides on each stable board whether the level is over, and turns the moves that are left into a finale.
class EndingSystem : public BoardSystem {
 public:
  inline static EndingSystem* inst = nullptr;
  explicit EndingSystem(Board& board) : BoardSystem(board) {}

  bool checkGameEnding();  // true: it has taken over
  void convertMovesToStripes();
  void explodeBombsAtEnding();

  bool endingInitiated = false;            // the goals are met, the finale runs
  bool finalAnimalBombsInitiated = false;  // the goals are met, animals still throw

 protected:
  void made() override;
  void onDispose() override;
};

}  // namespace game
