#pragma once

#include "view/game/Board.h"

namespace game {

// One of a board's systems. It has the board at hand and ends with it; so do its late calls.
class BoardSystem : public platform::Owner {
 protected:
  explicit BoardSystem(Board& board)
      : board(board), levelData(board.levelData), gemsMatrix(board.gemsMatrix) {}

  Board& board;
  const Grid<SlotVO>& levelData;
  Grid<GemPtr>& gemsMatrix;
};

}  // namespace game
