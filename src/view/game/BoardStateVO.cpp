#include "view/game/BoardStateVO.h"

namespace game {

void BoardStateVO::reset() {
  BoardStateVO fresh;
  // These last until the next swap lands, or the next stable board.
  fresh.bullsMoved = bullsMoved;
  fresh.gemSpinnersRotated = gemSpinnersRotated;
  fresh.boardShuffling = boardShuffling;
  *this = fresh;
}

void BoardStateVO::resetAfterMatchInitiated() { bullsMoved = gemSpinnersRotated = boardShuffling = false; }

}  // namespace game
