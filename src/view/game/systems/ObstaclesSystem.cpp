#include "view/game/systems/ObstaclesSystem.h"

#include "controller/Context.h"
#include "events/GameEvent.h"
#include "platform/Machine.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/InputSystem.h"

using namespace platform;

namespace game {

void ObstaclesSystem::made() {
  BoardSystem::made();
  inst = this;
  board.on<&ObstaclesSystem::onGemDestroyed>(BoardEvent::GEM_DESTROYED, *this);
  board.on<&ObstaclesSystem::onGemsAffected>(BoardEvent::REMOVE_GEMS, *this);
  board.on<&ObstaclesSystem::onGemsAffected>(BoardEvent::COMPACT_GEMS, *this);
  board.on<&ObstaclesSystem::smashGem>(BoardEvent::SMASH_GEM, *this);
}

void ObstaclesSystem::onDispose() {
  if (inst == this) inst = nullptr;
  _smashedGem = nullptr;
}

void ObstaclesSystem::launchObstacles() {
  if (!board.playing || board.endingSystem->finalAnimalBombsInitiated) return;
  _smashedGem = nullptr;
  if (std::exchange(missesTurn, false)) return;

  // Bulls and spinners move alone. When they stand still, the board asks again, for the other obstacles'
  // turn.
  BoardStateVO& state = board.state;
  if (board.hasBulls && !state.bullsMoved && !board.bulls().empty()) {
    state.bullsMoved = true;
    return board.launchBulls();
  }
  if (board.hasBottomObjects && !state.gemSpinnersRotated) {
    state.gemSpinnersRotated = true;
    return Context::dispatcher()->send(GameEvent::ROTATE_GEM_SPINNERS);
  }
  launchMainSteps();
}

// The other obstacles begin together, each kind on the board that the one before has left.
void ObstaclesSystem::launchMainSteps() {
  if (board.hasSnowballs()) meltAndGenerateSnowballs();
  if (board.hasPigs) {
    revertPigsState();
    board.state.pigsMoved = movePigs();
  }
  if (board.hasMoles) moveMoles();
  if (board.hasTortoises) revertTortoisesState();
  if (board.hasCagesD) revertCagesDState();
  if (board.hasBoss) bossesThrow();
  if (board.hasVirus && !std::exchange(board.moveDestroyedVirus, false)) spreadViruses();
  if (board.hasVDoll) moveVDolls();
  if (board.hasMinions) moveMinions();
  if (board.hasSpitters) rotateSpitters();
  if (board.hasWBuckets && !std::exchange(board.state.wbucketsThrown, true)) wbucketsThrow();
  if (!board.hasMovesBombs) return;
  if (auto blown = checkMovesBombs(); !blown.empty())
    machine().tweens.after(MovesBomb::MOVES_BOMB_BLOW_DURATION,
                           {*this, [this, blown] { board.boardEffects->flyMovesBombParticles(blown); }});
}

void ObstaclesSystem::updateMovesBombs() {
  if (!board.playing || board.endingSystem->finalAnimalBombsInitiated) return;
  for (const auto& bomb : all<MovesBomb>()) bomb->decreaseMoves();
  for (const GemPtr& swapped : board.inputSystem->gemsSwapped())  // these two are off the grid
    if (auto bomb = std::dynamic_pointer_cast<MovesBomb>(swapped)) bomb->decreaseMoves();
}

std::vector<BoardEffects::Blown> ObstaclesSystem::checkMovesBombs() {
  std::vector<BoardEffects::Blown> blown;
  for (const auto& bomb : all<MovesBomb>()) {
    if (bomb->moves() > 0) continue;
    blown.push_back({bomb->pos(), bomb->color});
    bomb->blow();
  }
  return blown;
}

}  // namespace game
