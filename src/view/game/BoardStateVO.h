#pragma once

namespace game {

// What the obstacles have done in this move.
struct BoardStateVO {
  bool obstaclesHasLaunched = false;  // had their turn, or are to skip it
  bool pigsMoved = false;             // a pig's old place is still closing
  int movingObstacles = 0;            // actions of obstacles under way
  bool wbucketsThrown = false;
  bool animalsBombHasLaunched = false;                  // animals throw at their aim pieces
  bool boardShuffling = false;                          // or is about to
  bool bullsMoved = false, gemSpinnersRotated = false;  // once from one landed swap to the next

  bool someObstaclesCreating() const { return pigsMoved; }
  bool someObstaclesIsMoving() const { return movingObstacles > 0; }
  void actionStarted() { ++movingObstacles; }
  void actionEnded() {  // `reset` may have forgotten an action that still goes on
    if (movingObstacles > 0) --movingObstacles;
  }

  void reset();                     // the move is over
  void resetAfterMatchInitiated();  // a swap has landed
};

}  // namespace game
