#include "view/game/systems/BoardUtils.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/ArrayUtil.h"
#include "view/game/BoardBottomLayer.h"
#include "view/game/BoardTopLayer.h"
#include "view/game/JellyLayer.h"
#include "view/game/elements/AimGem.h"
#include "view/game/elements/Blocker.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/Egg.h"
#include "view/game/elements/MagicBall.h"
#include "view/game/elements/Minion.h"
#include "view/game/elements/Mole.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/elements/Stone.h"
#include "view/game/systems/ObstaclesSystem.h"

using namespace platform;
using core::ArrayUtil;

namespace game {
namespace {

constexpr Slot AROUND[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

bool isPlain(const GemPtr& gem) { return gem && gem->type() == Gem::NORMAL_TYPE && gem->state().empty(); }

// Whether a piece takes part in lines: it stands still, and its cover, if any, lets the colour be seen.
bool matches(const Gem& gem, bool considerAimGems) {
  if (gem.removed() || gem.pawned || gem.dropping() || gem.moving()) return false;
  if (!considerAimGems && gem.type() == AimGem::AIM_TYPE) return false;
  const std::string& state = gem.state();
  return gem.isMovable() || state == Gem::LOCKED_STATE || state == Gem::DOUBLE_LOCKED_STATE ||
         state == Gem::DIRTY_STATE || state == Gem::SPIT_STATE || state == Gem::ICED_STATE;
}

}  // namespace

void BoardUtils::made() {
  BoardSystem::made();
  instance = this;
}

void BoardUtils::onDispose() {
  if (instance == this) instance = nullptr;
  cachedTexture.clear();
  cachedTextures.clear();
  _looks.clear();
  bottomLayer = nullptr;
  topLayer = nullptr;
  jellyLayer = nullptr;
}

Region BoardUtils::getCTexture(std::string_view name) {
  auto found = cachedTexture.find(name);
  if (found == cachedTexture.end())
    found = cachedTexture.emplace(name, Context::assetsManager().getTexture(name)).first;
  return found->second;
}

const std::vector<Region>& BoardUtils::getCTextures(std::string_view prefix) {
  auto found = cachedTextures.find(prefix);
  if (found == cachedTextures.end())
    found = cachedTextures.emplace(prefix, Context::assetsManager().getTextures(prefix)).first;
  return found->second;
}

const BoardUtils::Look& BoardUtils::getLook(const std::string& picture) {
  auto found = _looks.find(picture);
  if (found == _looks.end()) {
    std::string name = "gems/" + picture;
    Look look{Context::animationsManager().hasArmature(picture + "Anim"), getCTextures(name + "_"),
              getCTexture(name)};
    found = _looks.emplace(picture, std::move(look)).first;
  }
  return found->second;
}

void BoardUtils::gemMovementComplete(const GemPtr& gem) {
  if (!gem) return;
  gemsMatrix.set(gem->row, gem->column, gem);
  board.reservedMatrix.set(gem->row, gem->column, nullptr);
}

void BoardUtils::transformGem(const GemPtr& gem, std::string_view type) {
  if (!gem) return;
  GemPtr result = gem;
  if (type == Egg::EGG_TYPE) {
    result = make<Egg>(&board, gem->row, gem->column);
  } else if (type.starts_with("stone")) {
    result = make<Stone>(&board, gem->row, gem->column, type);
    board.hasStones = true;
  } else if (type == Blocker::BLOCKER_TYPE) {
    result = make<Blocker>(&board, gem->row, gem->column);
    board.hasBlockers = true;
  } else if (type == Minion::MINION_TYPE) {
    result =
        make<Minion>(&board, gem->row, gem->column, Minion::MINION_TYPE, 0, board.level().minionIntelligence);
    board.hasMinions = true;
  } else if (type == Gem::ICED_STATE || type == Gem::LOCKED_STATE || type == Gem::DOUBLE_LOCKED_STATE ||
             type == Gem::SACK_STATE) {
    gem->state(type);
    if (type == Gem::SACK_STATE) board.hasVDoll = true;  // a match beside it opens it
  } else {
    gem->type(type);
  }
  if (result != gem) board.replace(*gem, result);
  result->highlight();
}

// Patterns.

bool BoardUtils::sameGem(int row, int column, Pattern pattern, const Grid<GemPtr>* matrix,
                         bool considerAimGems) const {
  const Grid<GemPtr>& grid = matrix ? *matrix : gemsMatrix;
  const Gem* anchor = grid.get(row, column).get();
  if (!anchor || anchor->color == 0 || pattern.empty()) return false;
  int color = anchor->color;
  for (Slot offset : pattern) {  // most fail at the colour
    const Gem* gem = grid.get(row + offset.row, column + offset.column).get();
    if (!gem || gem->color != color) return false;
  }
  for (Slot offset : pattern) {  // obstacles have no colour, so none is left here
    const Gem& gem = *grid.get(row + offset.row, column + offset.column);
    if (!matches(gem, considerAimGems)) return false;
    if (color == 5 && gem.type() != Gem::NORMAL_TYPE && gem.type() != MagicBall::MAGIC_BALL_TYPE &&
        gem.type() != MovesBomb::MOVES_BOMB_TYPE)
      return false;
  }
  return true;
}

bool BoardUtils::areMovable(int row, int column, Pattern pattern) const {
  return std::ranges::all_of(pattern, [&](Slot offset) {
    const GemPtr& gem = gemsMatrix.get(row + offset.row, column + offset.column);
    return gem && gem->isMovable() && !gem->isBlocking();
  });
}

bool BoardUtils::areMovableWithRopes(int row, int column, Pattern pattern) const {
  if (!topLayer) return true;
  std::vector<GemPtr> gems = getGems(row, column, pattern);
  std::erase(gems, nullptr);
  return gems.size() < 2 || !hasRopeBetween(gems[0]->row, gems[0]->column, gems[1]->row, gems[1]->column);
}

bool BoardUtils::hasRopeBetween(int row1, int column1, int row2, int column2) const {
  if (!topLayer || (row1 != row2 && column1 != column2)) return false;
  bool sideBySide = row1 == row2;
  if (row1 > row2 || column1 > column2) std::swap(row1, row2), std::swap(column1, column2);
  auto lies = [&](int row, int column, std::string_view side) {
    return std::ranges::any_of(topLayer->getRopes(row, column),
                               [side](const Rope* rope) { return rope->type == side; });
  };
  return lies(row1, column1, sideBySide ? Rope::ROPE_RIGHT_TYPE : Rope::ROPE_BOTTOM_TYPE) ||
         lies(row2, column2, sideBySide ? Rope::ROPE_LEFT_TYPE : Rope::ROPE_TOP_TYPE);
}

std::vector<GemPtr> BoardUtils::getGems(int row, int column, Pattern pattern) const {
  std::vector<GemPtr> gems;
  gems.reserve(pattern.size());
  for (Slot offset : pattern) gems.push_back(gemsMatrix.get(row + offset.row, column + offset.column));
  return gems;
}

// Slots.

std::string_view BoardUtils::getType(int row, int column) const {
  const GemPtr& gem = gemsMatrix.get(row, column);
  return gem ? std::string_view(gem->type()) : std::string_view();
}

int BoardUtils::getColor(int row, int column) const {
  const GemPtr& gem = gemsMatrix.get(row, column);
  return gem ? gem->color : 0;
}

bool BoardUtils::takesColorBlast(const Gem& gem) {
  return gem.type() == Gem::NORMAL_TYPE || gem.type() == MagicBall::MAGIC_BALL_TYPE ||
         gem.type() == MovesBomb::MOVES_BOMB_TYPE;
}

bool BoardUtils::areNeighbors(const Gem& gem1, const Gem& gem2) const {
  return std::abs(gem1.row - gem2.row) + std::abs(gem1.column - gem2.column) == 1;
}

bool BoardUtils::isBossNear(const Gem& gem) const {
  return std::ranges::any_of(AROUND, [&](Slot offset) {
    return getType(gem.row + offset.row, gem.column + offset.column) == Boss::BOSS_TYPE;
  });
}

std::vector<GemPtr> BoardUtils::getNeighbors(const Gem& gem, std::span<const GemPtr> excludeGems) const {
  return getNeighborsFromPos(gem.column, gem.row, excludeGems);
}

std::vector<GemPtr> BoardUtils::getNeighborsFromPos(int column, int row,
                                                    std::span<const GemPtr> excludeGems) const {
  std::vector<GemPtr> neighbors;
  for (Slot offset : AROUND) {
    const GemPtr& gem = gemsMatrix.get(row + offset.row, column + offset.column);
    bool excluded = std::ranges::any_of(excludeGems, [&](const GemPtr& other) {
      return other && gemsMatrix.get(other->row, other->column) == gem;
    });
    if (gem && !excluded) neighbors.push_back(gem);
  }
  return neighbors;
}

int BoardUtils::getFirstRow(int column) const {
  for (int row = 0; row < levelData.rows(); ++row)
    if (levelData.get(row, column).exists()) return row;
  return -1;
}

bool BoardUtils::isInnerHole(int row, int col) const {
  auto exists = [&](int rowStep, int columnStep) {
    Slot at{row + rowStep, col + columnStep};
    for (; levelData.has(at.row, at.column); at = {at.row + rowStep, at.column + columnStep})
      if (levelData.get(at.row, at.column).exists()) return true;
    return false;
  };
  return exists(-1, 0) && exists(1, 0) && exists(0, -1) && exists(0, 1);
}

std::vector<Rect> BoardUtils::getBoardBubble() const {
  std::vector<Rect> slots;
  for (auto [row, column] : slotsOf(levelData))
    if (levelData.get(row, column).exists()) slots.push_back({double(column), double(row), 1, 1});
  return slots;
}

// The whole board.

template <class Test>
const GemPtr& BoardUtils::find(Test test) const {
  static const GemPtr none;
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (const GemPtr& gem = gemsMatrix.get(row, column); gem && test(*gem)) return gem;
  return none;
}

template <class Test>
std::vector<GemPtr> BoardUtils::plainGems(Test test) const {
  std::vector<GemPtr> gems;
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (const GemPtr& gem = gemsMatrix.get(row, column); isPlain(gem) && test(*gem)) gems.push_back(gem);
  return gems;
}

bool BoardUtils::hasGemsToRemoveOrExploding() const {
  return find([](const Gem& gem) { return gem.removed() || gem.exploding(); }) != nullptr;
}

bool BoardUtils::noExplosivesLeft() const {
  return !find([](const Gem& gem) { return gem.isExplosive(); });
}

bool BoardUtils::checkDAUsability() const {
  return find([](const Gem& gem) {
           bool inRow = gem.type() == Gem::ROW_BOMB_TYPE && gem.color >= 1 && gem.color <= 5;
           return inRow || gem.type() == Gem::COLUMN_BOMB_TYPE || gem.type() == Gem::WRAPPED_BOMB_TYPE;
         }) != nullptr;
}

std::vector<GemPtr> BoardUtils::getBoostersCandidates(int no, bool forEnd) const {
  auto pool = plainGems([&](const Gem& gem) { return !forEnd || (gem.color != 3 && gem.color != 5); });
  if (no == 0) return pool;
  std::vector<GemPtr> drawn;
  while (int(drawn.size()) < no && !pool.empty()) drawn.push_back(ArrayUtil::getRandomElement(pool, true));
  return drawn;
}

std::vector<GemPtr> BoardUtils::getFreeGems() const {
  return plainGems([](const Gem& gem) { return gem.downstate().empty() && !gem.removed() && !gem.pawned; });
}

std::vector<GemPtr> BoardUtils::getGemsForEating() const {
  auto gems = getFreeGems();
  if (!gems.empty()) return gems;
  return plainGems([](const Gem& gem) { return !gem.removed() && !gem.pawned; });
}

std::vector<GemPtr> BoardUtils::getRandomAllColorsBoostersCandidates() const {
  auto gems = getBoostersCandidates();
  ArrayUtil::shuffleArray(gems);
  std::vector<GemPtr> byColor(board.level().colors.size() + 1);
  for (int color = 1; color < int(byColor.size()); ++color) {
    auto found = std::ranges::find(gems, color, [](const GemPtr& gem) { return gem->color; });
    if (found != gems.end()) byColor[size_t(color)] = *found;
  }
  return byColor;
}

std::vector<GemPtr> BoardUtils::getGemsOfColor(int color) const {
  return plainGems([color](const Gem& gem) { return gem.color == color; });
}

std::vector<std::shared_ptr<Mole>> BoardUtils::getMoles() const {
  std::vector<std::shared_ptr<Mole>> moles;
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (auto mole = std::dynamic_pointer_cast<Mole>(gemsMatrix.get(row, column))) moles.push_back(mole);
  return moles;
}

std::vector<GemPtr> BoardUtils::filterWithSpinners(std::vector<GemPtr> gems) const {
  if (!bottomLayer) return gems;
  std::erase_if(gems, [&](const GemPtr& gem) {
    return ArrayUtil::arrayContainsValue(bottomLayer->areaPositions(), Slot{gem->row, gem->column});
  });
  return gems;
}

void BoardUtils::forceCannonShoot() {
  if (ObstaclesSystem::inst) ObstaclesSystem::inst->rotateSpitters();
}

}  // namespace game
