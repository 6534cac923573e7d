#include "view/game/BoardStateVO.h"

namespace game {

void BoardStateVO::reset() {
  BoardStateVO fresh;
  // These three don't end with the move.
  fresh.bullsMoved = bullsMoved;
  fresh.gemSpinnersRotated = gemSpinnersRotated;
  fresh.boardShuffling = boardShuffling;
  *this = fresh;
}

void BoardStateVO::resetAfterMatchInitiated() { bullsMoved = gemSpinnersRotated = false; }

}  // namespace game
