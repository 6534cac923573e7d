// What special pieces do when they go off, alone or two together.
#include <algorithm>

#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ArrayUtil.h"
#include "events/ScoreEvent.h"
#include "view/game/BoardConfig.h"
#include "view/game/elements/Gem.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/DestroySystem.h"
#include "view/game/systems/MatchingSystem.h"

using namespace platform;
using core::ArrayUtil;

namespace game {

namespace {

constexpr int EDGE = 9;  // no board is larger
constexpr std::string_view CROSS = "cross";
constexpr std::string_view LINE = ScoreEvent::SCORE_STRIPED_BOMB.name,
                           AREA = ScoreEvent::SCORE_WRAPPED_BOMB.name,
                           COLOR = ScoreEvent::SCORE_COLOR_BOMB.name;
constexpr double STEP = 0.05;        // seconds from one piece of a line to the next
constexpr double COMBINATION = 0.1;  // seconds before the blasts of a combination take their pieces

using Gems = std::vector<GemPtr>;

// What most blasts hit. Exploding pieces go off by themselves.
bool isHit(const Gem& gem) { return gem.explodable() && !gem.exploding(); }

bool inSquare(const Gem& middle, int row, int column, int radius) {
  return std::abs(row - middle.row) <= radius && std::abs(column - middle.column) <= radius;
}

// Row by row. A large piece comes once for each of its slots.
template <class Fits>
Gems gemsWhere(const Grid<GemPtr>& grid, Fits fits) {
  Gems gems;
  for (auto [row, column] : slotsOf(grid)) {
    const GemPtr& gem = grid.get(row, column);
    if (gem && fits(row, column, *gem)) gems.push_back(gem);
  }
  return gems;
}

void mark(const Gems& gems, const Blow& blow, int color) {
  for (const GemPtr& gem : gems) {
    gem->destroyedByBooster = true;
    gem->destroyedWithColor = color;
    if (blow.countMult) gem->countMult = blow.countMult;
  }
}

void append(Gems& gems, const Gems& more) { gems.insert(gems.end(), more.begin(), more.end()); }

void sound(const char* id) { Context::soundsManager().playSound(id); }

}  // namespace

void DestroySystem::listenToBlasts() {
  board.on<&DestroySystem::wrappedBlow>(BoardEvent::WRAPPED_BLOW, *this);
  board.on<&DestroySystem::transformAndPostponedExplode>(BoardEvent::TRANSFORM_AND_PEXPLODE, *this);
  board.on<&DestroySystem::transform5x5AndPostponedExplode>(BoardEvent::TRANSFORM_5X5_AND_PEXPLODE, *this);
  board.on<&DestroySystem::blowGreenYellow>(BoardEvent::BLOW_GREEN_YEELLOW, *this);
  board.on<&DestroySystem::wrappedBlowRect3x4AndRow>(BoardEvent::WRAPPED_BLOW_RECTROW3X4, *this);
  board.on<&DestroySystem::wrappedBlowRect4x3AndColumn>(BoardEvent::WRAPPED_BLOW_RECTCOLUMN4X3, *this);
  board.on<&DestroySystem::xBlow>(BoardEvent::X_BLOW, *this);
  board.on<&DestroySystem::xBlowRow>(BoardEvent::BLOW_X_ROW, *this);
  board.on<&DestroySystem::xBlowColumn>(BoardEvent::BLOW_X_COLUMN, *this);
  board.on<&DestroySystem::xBlowRowColumn>(BoardEvent::BLOW_X_ROWCOLUMN, *this);
  board.on<&DestroySystem::blowAll>(BoardEvent::BLOW_ALL, *this);
  board.on<&DestroySystem::stripedBlow>(BoardEvent::STRIPED_BLOW, *this);
  board.on<&DestroySystem::stripedDirectedBlow>(BoardEvent::STRIPED_DIRECTED_BLOW, *this);
  board.on<&DestroySystem::colorBlow>(BoardEvent::COLOR_BLOW, *this);
}

// Without a delay the pieces go at once, and special ones among them go off before this returns.
void DestroySystem::removeLater(double delay, Gems gems, std::string_view scoreType) {
  board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS,
                                       {.gems = std::move(gems), .scoreType = scoreType}, delay);
}

void DestroySystem::removeOneByOne(const Gems& gems, double step) {
  for (size_t i = 0; i < gems.size(); ++i) removeLater(step * double(i), {gems[i]}, AREA);
}

// One piece of each arm at a time, from the middle outwards.
void DestroySystem::removeOutward(std::span<const Gems> arms, double delay) {
  for (size_t i = 0; i < size_t(3 * EDGE); ++i)
    for (const Gems& arm : arms)
      if (i < arm.size()) removeLater(delay + STEP * double(i), {arm[i]}, LINE);
}

// From a slot to the board's edge, as far as blasts hit what stands there.
DestroySystem::Gems DestroySystem::getArm(Slot from, Slot step) const {
  Gems gems;
  for (int i = 0; i < EDGE; ++i) {
    const GemPtr& gem = gemsMatrix.get(from.row + i * step.row, from.column + i * step.column);
    if (gem && gem->explodable()) gems.push_back(gem);
  }
  return gems;
}

DestroySystem::Gems DestroySystem::blowLines(const Blow& blow) {
  Gem& gem = *blow.gem;
  Slot at{gem.row, gem.column};
  bool cross = blow.direction == CROSS;
  std::vector<Gems> arms;
  if (cross || blow.direction == MatchingSystem::DIR_VERTICAL)
    arms.push_back(getArm({at.row + 1, at.column}, {1, 0})), arms.push_back(getArm(at, {-1, 0}));
  if (cross || blow.direction == MatchingSystem::DIR_HORIZONTAL)
    arms.push_back(getArm({at.row, at.column + 1}, {0, 1})), arms.push_back(getArm(at, {0, -1}));

  Gems all;
  for (const Gems& arm : arms) append(all, arm);
  mark(all, blow, gem.color);
  BoardEffects& effects = *board.boardEffects;
  if (!blow.precalculatePetals) effects.allowPetalsForSomeGems(all);
  effects.slowingAnnounceDestruction(all, blow.slowKoef ? blow.slowKoef : 1);
  if (!cross) {
    effects.stripedExplosionEffect(gem, blow.direction, gem.color);
  } else if (blow.precalculatePetals) {
    effects.yellowExplosionEffectCross(gem, all);
  } else {
    effects.stripedExplosionEffect(gem, MatchingSystem::DIR_VERTICAL, 1);
    effects.stripedExplosionEffect(gem, MatchingSystem::DIR_HORIZONTAL, 4);
  }
  removeOutward(arms, blow.precalculatePetals ? COMBINATION : 0);
  sound("stripeBlow");
  return all;
}

// Three lines side by side. They take whatever stands there.
void DestroySystem::stripedDirectedBlow(const Blow& blow) {
  auto [row, column] = Slot{blow.gem->row, blow.gem->column};
  bool across = blow.direction == MatchingSystem::DIR_HORIZONTAL;
  std::array<Gems, 2> parts;
  auto take = [&](Gems& part, int along) {
    for (int beside = -1; beside <= 1; ++beside) {
      const GemPtr& gem = across ? gemsMatrix.get(row + beside, column + along)
                                 : gemsMatrix.get(row + along, column + beside);
      if (gem) part.push_back(gem);
    }
  };
  for (int i = 1; i < EDGE; ++i) take(parts[0], i);
  for (int i = 0; i < EDGE; ++i) take(parts[1], -i);

  Gems all = parts[0];
  append(all, parts[1]);
  BoardEffects& effects = *board.boardEffects;
  effects.strippedExplosion3Effect(*blow.gem, blow.direction);
  effects.allowPetalsForSomeGems(all);
  effects.slowingAnnounceDestruction(all, across ? 1.9 : 0.7);
  removeOutward(parts, 0);
  sound("stripeBlow");
}

// A square. Moving pieces get away.
void DestroySystem::wrappedBlow(const Blow& blow) {
  Gem& gem = *blow.gem;
  int radius = blow.radius ? blow.radius : 1;
  Gems gems = gemsWhere(gemsMatrix, [&](int row, int column, const Gem& other) {
    return inSquare(gem, row, column, radius) && isHit(other) && !other.dropping() && !other.moving();
  });
  mark(gems, blow, blow.color);
  BoardEffects& effects = *board.boardEffects;
  effects.allowPetalsForSomeGems(gems);
  effects.slowingAnnounceDestruction(gems, 1);
  effects.wrappedExplosionEffect(gem, true);
  board.boardUtils->dispatchBoardEvent(
      BoardEvent::REMOVE_GEMS,
      {.gems = std::move(gems), .scoreType = AREA, .moveTarget = Point{gem.x, gem.y}}, 0.1);
  sound(radius == 2 ? "doubleWrappedBlow" : "wrappedBlow");
}

DestroySystem::Gems DestroySystem::blowDiagonals(const Blow& blow) {
  Gem& gem = *blow.gem;
  int radius = blow.radius ? blow.radius : 2;
  Gems gems = gemsWhere(gemsMatrix, [&](int row, int column, const Gem& other) {
    return inSquare(gem, row, column, radius) && std::abs(row - gem.row) == std::abs(column - gem.column) &&
           isHit(other) && !other.removed();
  });
  mark(gems, blow, gem.color);
  BoardEffects& effects = *board.boardEffects;
  if (!blow.precalculatePetals) effects.allowPetalsForSomeGems(gems);
  effects.slowingAnnounceDestruction(gems, blow.slowKoef ? blow.slowKoef : 1.5);
  effects.yellowExplosionEffect(gem, gems);
  double delay = BoardConfig::WRAPPED_BLOW_DELAY * 0.1;
  removeLater(delay + (blow.precalculatePetals ? COMBINATION : 0), gems, AREA);
  sound("yellowBlow");
  return gems;
}

// All pieces of a colour: the given one, else the next one out of the pool.
void DestroySystem::colorBlow(const Blow& blow) {
  int color = blow.color;
  if (!color) {
    if (_colorsPool.empty()) _colorsPool = board.level().colors;
    color = ArrayUtil::getRandomElement(_colorsPool, true);
  }
  Gems gems = gemsWhere(gemsMatrix, [&](int, int, const Gem& other) {
    return other.color == color && &other != blow.gem.get();
  });
  BoardEffects& effects = *board.boardEffects;
  Gems shuffled = gems;
  effects.allowPetalsForSomeGems(shuffled);
  effects.slowingAnnounceDestruction(gems, 1);
  effects.colorExplosionEffect(*blow.gem, gems, blow.colorCombo);
  removeLater(0, gems, COLOR);
  sound("colorBlow");
  machine().tweens.after(BoardConfig::COLOR_BLOW_DELAY, {*this, [] { sound("colorBombBlow"); }});
  destroyGem(blow.gem, COLOR);
  clearJelly(*blow.gem);
}

// A rectangle, and what is left of its line: from so many slots on before and after the middle.
DestroySystem::Gems DestroySystem::blowRect(const Gem& middle, std::span<const Slot> inner,
                                            std::span<const Slot> outer, Slot line, int before, int after) {
  std::array<Gems, 4> groups;
  auto take = [&](Gems& group, Slot offset) {
    const GemPtr& gem = gemsMatrix.get(middle.row + offset.row, middle.column + offset.column);
    if (gem && isHit(*gem)) group.push_back(gem);
  };
  for (Slot offset : inner) take(groups[0], offset);
  for (Slot offset : outer) take(groups[1], offset);
  for (int i = before; i < EDGE; ++i) take(groups[2], {-i * line.row, -i * line.column});
  for (int i = after; i < EDGE; ++i) take(groups[3], {i * line.row, i * line.column});
  Gems all;
  for (Gems& group : groups) {
    append(all, group);
    board.boardEffects->slowingAnnounceDestruction(group, 1);
    removeLater(0.01, std::move(group), AREA);
  }
  return all;
}

void DestroySystem::wrappedBlowRect3x4AndRow(const Blow& blow) {
  static constexpr Slot inner[] = {{0, -1}, {0, 0}};
  static constexpr Slot outer[] = {{-1, -2}, {-1, -1}, {-1, 0}, {-1, 1}, {0, -2},
                                   {0, 1},   {1, -2},  {1, -1}, {1, 0},  {1, 1}};
  Gems all = blowRect(*blow.gem, inner, outer, {0, 1}, 3, 2);
  board.boardEffects->blowBGEffect(*blow.gem);
  board.boardEffects->allowPetalsForSomeGems(all);
  sound("wrappedBlow");
}

void DestroySystem::wrappedBlowRect4x3AndColumn(const Blow& blow) {
  static constexpr Slot inner[] = {{0, 0}, {1, 0}};
  static constexpr Slot outer[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, -1}, {0, 1},
                                   {1, -1},  {1, 1},  {2, -1}, {2, 0},  {2, 1}};
  Gems all = blowRect(*blow.gem, inner, outer, {1, 0}, 2, 3);
  board.boardEffects->blowRGEffect(*blow.gem);
  board.boardEffects->allowPetalsForSomeGems(all);
  sound("wrappedBlow");
}

// Both diagonals and a line through the middle, or two. The petals are chosen over all of them.
void DestroySystem::blowDiagonalsAndLines(Blow blow, std::string_view direction) {
  blow.radius = EDGE;
  blow.precalculatePetals = true;
  Gems all = blowDiagonals(blow);
  blow.direction = direction;
  if (direction == CROSS) {
    if (!blow.slowKoef) blow.slowKoef = 1.5;
  } else if (blow.gem->color == 2) {  // the line is the other piece's
    blow.gem->color = blow.otherGem->color;
  }
  append(all, blowLines(blow));
  board.boardEffects->allowPetalsForSomeGems(all);
  if (direction != CROSS) removeLater(0, {blow.gem, blow.otherGem}, ScoreEvent::DESTROY_GEM.name);
}

void DestroySystem::xBlowRow(const Blow& blow) {
  blowDiagonalsAndLines(blow, MatchingSystem::DIR_HORIZONTAL);
}
void DestroySystem::xBlowColumn(const Blow& blow) {
  blowDiagonalsAndLines(blow, MatchingSystem::DIR_VERTICAL);
}
void DestroySystem::xBlowRowColumn(const Blow& blow) { blowDiagonalsAndLines(blow, CROSS); }

void DestroySystem::blowAll(const Blow& blow) {
  Gems gems =
      gemsWhere(gemsMatrix, [&](int, int, const Gem& other) { return isHit(other) && !other.removed(); });
  mark(gems, blow, blow.gem->color);
  BoardEffects& effects = *board.boardEffects;
  effects.allowPetalsForSomeGems(gems);
  effects.slowingAnnounceDestruction(gems, 1);
  ArrayUtil::shuffleArray(gems);
  removeOneByOne(gems, 0.03);
  effects.colorExplosionEffect(*blow.gem, gems);
  sound("wrappedBlow");
}

// Some pieces of a colour turn into special ones that go off a little later; the rest goes now.
void DestroySystem::transformAndPostponedExplode(const Blow& blow) {
  constexpr size_t turned = 3;
  auto uncovered = [&](const Gem& gem) { return gem.color == blow.color && gem.state().empty(); };
  Gems rest = gemsWhere(gemsMatrix, [&](int, int, const Gem& other) {
    return uncovered(other) && other.type() == Gem::NORMAL_TYPE;
  });
  Gems special = gemsWhere(gemsMatrix, [&](int, int, const Gem& other) {
    return uncovered(other) && other.isExplosive() && other.type() != Gem::COLOR_BOMB_TYPE;
  });
  ArrayUtil::shuffleArray(rest);
  auto end = rest.begin() + ptrdiff_t(std::min(turned, rest.size()));
  special.insert(special.begin(), rest.begin(), end);
  rest.erase(rest.begin(), end);

  BoardEffects& effects = *board.boardEffects;
  effects.allowPetalsForSomeGems(rest);
  effects.slowingAnnounceDestruction(rest, 1);
  removeLater(0.2, rest, AREA);
  for (const GemPtr& gem : special) {
    gem->exploding(true);
    gem->type(blow.type);
  }
  effects.colorExplosionEffect(*blow.gem, rest, "sc");
  effects.colorExplosionEffect(*blow.gem, special, "scc");
  sound("colorBlow");
  machine().tweens.after(0.5, {*this, [this, gem = blow.gem] { destroyGem(gem, COLOR); }});
}

// A large square, and a small one when all has fallen again.
void DestroySystem::transform5x5AndPostponedExplode(const Blow& blow) {
  Gem& gem = *blow.gem;
  Gems gems = gemsWhere(gemsMatrix, [&](int row, int column, const Gem& other) {
    return inSquare(gem, row, column, 2) && isHit(other);
  });
  BoardEffects& effects = *board.boardEffects;
  effects.blowGreen5x5Effect(gem);
  sound("doubleWrappedBlow");
  effects.slowingAnnounceDestruction(gems, 1);
  ArrayUtil::shuffleArray(gems);
  for (const GemPtr& other : gems) other->destroyedByBooster = true;
  removeOneByOne(gems, 0.01);
  effects.allowPetalsForSomeGems(gems);
  plantBomb(gem, gem.color);
}

// The first blast comes now, the second one a little later in the same place.
void DestroySystem::blowGreenYellow(const Blow& blow) {
  int other = blow.gem->color == 3 ? 2 : 3;
  removeLater(0, {blow.gem}, AREA);
  plantBomb(*blow.gem, other)->shield = true;  // blasts around don't set it off
}

GemPtr DestroySystem::plantBomb(Gem& old, int color) {
  takeLadybug(old);
  auto bomb = make<Gem>(color, &board, old.row, old.column, Gem::WRAPPED_BOMB_TYPE);
  board.replace(old, bomb);
  bomb->exploding(true);
  return bomb;
}

}  // namespace game
