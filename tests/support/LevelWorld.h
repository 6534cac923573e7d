#pragma once

#include "tests/support/GameWorld.h"
#include "tests/support/LevelPlayer.h"

// Levels of the default pack, played by touches until they are won or lost.
class LevelWorld : public GameWorld {
 protected:
  LevelWorld();
  struct Result {
    bool won = false;
    bool gaveUp = false;  // no move was left, and shuffles brought none
    int score = 0, stars = 0;
    int moves = 0;  // made in all
    int left = 0;   // moves left when the goals were reached
  };
  // The player has won all levels of the map before this one, and none of them now.
  Result playToEnd(int level, LevelPlayer player);
  Result playToEnd(LevelPlayer player);  // the present level

  virtual void onTurn() {}  // the board stands, and the player is about to swap

  bool isHasty = false;  // the player goes on, also with boosters, as soon as the pieces stand

 private:
  bool takesSwaps();
  void hurry(LevelPlayer& player, int turn);

  bool _outOfMoves = false;
  std::string _ending;
};
