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
  bool sideways = DROP_MODE != VERTICAL_ONLY;
  _ways = Grid<Ways>::like(levelData);
  for (auto [row, column] : slotsOf(levelData)) {
    Slot here{row, column};
    _ways.set(
        row, column,
        {nextInLine(here, 0), sideways ? nextInLine(here, -1) : here, sideways ? nextInLine(here, 1) : here});
  }
}

// From the bottom up: a piece that starts makes room for the one above it in the same call.
bool DropSystem::dropGems() {
  if (!std::exchange(_landed, false) && !hasRoom()) return false;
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

// Whether a slot is free. Mostly none is, and no piece has to be asked.
bool DropSystem::hasRoom() const {
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (!gemsMatrix.get(row, column) && levelData.get(row, column).exists() &&
        !board.reservedMatrix.get(row, column))
      return true;
  return false;
}

bool DropSystem::dropGem(Gem& gem) {
  if (gem.moving() || gem.removed()) return false;
  Slot from{gem.row, gem.column}, to = findWay(from);
  if (to == from) {
    if (!gem.dropping()) return false;
    gem.dropping(false);
    gem.centerGem();
    return false;
  }
  GemPtr falling = gemsMatrix.get(from.row, from.column);
  gemsMatrix.set(from.row, from.column, nullptr);
  board.reservedMatrix.set(to.row, to.column, falling);
  _falling.push_back(falling);
  gem.dropTo(to.row, to.column, _dropComplete);
  gem.dropping(true);
  return true;
}

// Where a piece falls next; its own slot when it can't.
Slot DropSystem::findWay(Slot from) const {
  const Ways& ways = _ways.get(from.row, from.column);
  auto isFree = [this](Slot slot) {
    return !gemsMatrix.get(slot.row, slot.column) && !board.reservedMatrix.get(slot.row, slot.column);
  };
  bool down = isFree(ways.down);
  if (down && DROP_MODE != DIAGONALS_VERTICAL_NEW) return ways.down;
  bool left = isFree(ways.left) && !verticalDropPossible(ways.left),
       right = isFree(ways.right) && !verticalDropPossible(ways.right);
  if (left && right) return core::MathUtil::flipCoin() ? ways.left : ways.right;
  return left ? ways.left : right ? ways.right : down ? ways.down : from;
}

// The slot below, straight down over gaps; the same slot again when there is none.
Slot DropSystem::nextInLine(Slot from, int sideways) const {
  Slot to{from.row + 1, from.column + sideways};
  while (JUMP_OVER_LAYOUT_GAPS && !sideways && to.row < levelData.rows() &&
         !levelData.get(to.row, to.column).exists())
    ++to.row;
  return levelData.get(to.row, to.column).exists() ? to : from;
}

// Whether a piece stands above that slot and can come down to it, or a new one will.
bool DropSystem::verticalDropPossible(Slot slot) const {
  auto [row, column] = slot;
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
  _landed = true;
}

bool DropSystem::hasGemsInMotion() {
  std::erase_if(_falling, [](const GemPtr& gem) { return gem->disposed(); });
  return !_falling.empty();
}

}  // namespace game
