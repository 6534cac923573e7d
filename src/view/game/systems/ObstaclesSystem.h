#pragma once

#include <string>

#include "events/HelperEvent.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

class TortoiseNest;

// Makes obstacles and enemies react: to matches beside them (ObstaclesSystemDamage.cpp), and in their own
// turn after each move.
class ObstaclesSystem : public BoardSystem {
 public:
  inline static ObstaclesSystem* inst = nullptr;
  explicit ObstaclesSystem(Board& board) : BoardSystem(board) {}

  void launchObstacles();
  void updateMovesBombs();  // a move was paid: they count down
  bool movePigs();
  bool moveMoles();
  bool meltAndGenerateSnowballs();
  void rotateSpitters();
  void wbucketsThrow();
  void tortoiseNestSpitting(TortoiseNest& nest);

  std::string tutorialStarted;  // a lesson that wants its own target

 protected:
  void made() override;
  void onDispose() override;
};

}  // namespace game
