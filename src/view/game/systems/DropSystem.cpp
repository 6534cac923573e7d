#include "view/game/systems/DropSystem.h"

#include "core/utils/ArrayUtil.h"
#include "core/utils/MathUtil.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void DropSystem::made() {
  BoardSystem::made();
  board.reservedMatrix = Grid<GemPtr>::like(levelData);
  prepareDropDirections();
  _dropComplete = {*this, [this](const GemPtr& gem) { dropComplete(gem); }};
}

void DropSystem::onDispose() {
  _falling.clear();
  BoardSystem::onDispose();
}

void DropSystem::prepareDropDirections() {
  constexpr Slot down{1, 0}, left{1, -1}, right{1, 1};
  if (DROP_MODE == VERTICAL_ONLY) {
    _leftFirst = _rightFirst = {down};
  } else if (DROP_MODE == VERTICAL_NEW_DIAGONALS || DROP_MODE == VERTICAL_DIAGONALS_NEW) {
    _leftFirst = {down, left, right};
    _rightFirst = {down, right, left};
  } else if (DROP_MODE == DIAGONALS_VERTICAL_NEW) {
    _leftFirst = {left, right, down};
    _rightFirst = {right, left, down};
  }
}

// From the bottom up: a piece that starts makes room for the one above it in the same call.
bool DropSystem::dropGems() {
  bool started = false;
  int width = levelData.columns(0);
  for (int row = levelData.rows() - 1; row >= 0; --row) {
    bool fromLeft = machine().random() < 0.5;
    for (int i = 0; i < width; ++i) {
      int column = fromLeft ? i : width - 1 - i;
      const GemPtr& gem = gemsMatrix.get(row, column);
      if (gem && !gem->pawned && !gem->isBlocking()) started |= dropGem(*gem);
    }
  }
  return started;
}

bool DropSystem::dropGem(Gem& gem) {
  if (gem.moving() || gem.removed()) return false;
  for (Slot step : core::MathUtil::flipCoin() ? _leftFirst : _rightFirst) {
    Slot to{gem.row, gem.column};
    if (!nextInLine(to, step) || gemsMatrix.get(to.row, to.column) ||
        board.reservedMatrix.get(to.row, to.column))
      continue;
    if (step.column && verticalDropPossible(to.row, to.column)) continue;
    GemPtr falling = gemsMatrix.get(gem.row, gem.column);
    gemsMatrix.set(gem.row, gem.column, nullptr);
    board.reservedMatrix.set(to.row, to.column, falling);
    _falling.push_back(falling);
    gem.dropTo(to.row, to.column, _dropComplete);
    gem.dropping(true);
    return true;
  }
  gem.dropping(false);
  gem.centerGem();
  return false;
}

bool DropSystem::nextInLine(Slot& slot, Slot step) const {
  do {
    slot = {slot.row + step.row, slot.column + step.column};
    if (levelData.get(slot.row, slot.column).exists()) return true;
  } while (JUMP_OVER_LAYOUT_GAPS && step.column == 0 && slot.row < levelData.rows());
  return false;
}

// Whether a piece stands above that slot and can come down to it, or a new one will.
bool DropSystem::verticalDropPossible(int row, int column) const {
  int first = board.boardUtils->getFirstRow(column);
  if (first < 0) return false;
  for (int above = row - 1; above >= first; --above) {
    if (const GemPtr& gem = gemsMatrix.get(above, column)) return !gem->isBlocking();
    if (!JUMP_OVER_LAYOUT_GAPS && !levelData.get(above, column).exists()) return false;
  }
  return DROP_MODE == VERTICAL_NEW_DIAGONALS && first <= board.level().entryPointsRowThreshold;
}

void DropSystem::dropComplete(const GemPtr& gem) {
  core::ArrayUtil::removeValueFromArray(_falling, gem);
  board.boardUtils->gemMovementComplete(gem);
  board.reservedMatrix.set(gem->row, gem->column, nullptr);
}

bool DropSystem::hasGemsInMotion() {
  std::erase_if(_falling, [](const GemPtr& gem) { return gem->disposed(); });
  return !_falling.empty();
}

}  // namespace game
