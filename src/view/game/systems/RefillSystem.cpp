#include "view/game/systems/RefillSystem.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/utils/ArrayUtil.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/Serializer.h"
#include "platform/base/Dispatcher.h"
#include "view/game/BoardConfig.h"
#include "view/game/elements/Blocker.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/Bull.h"
#include "view/game/elements/Cage.h"
#include "view/game/elements/CageD.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/elements/MagicBall.h"
#include "view/game/elements/Minion.h"
#include "view/game/elements/Mole.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/elements/Mushroom.h"
#include "view/game/elements/Pig.h"
#include "view/game/elements/Spitter.h"
#include "view/game/elements/Stone.h"
#include "view/game/elements/Toadstool.h"
#include "view/game/elements/Tortoise.h"
#include "view/game/elements/TortoiseNest.h"
#include "view/game/elements/VDoll.h"
#include "view/game/elements/Virus.h"
#include "view/game/elements/WaterBucket.h"
#include "view/game/elements/WaterBucket2.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"

using namespace platform;
using core::ArrayUtil;

namespace game {

void RefillSystem::made() {
  BoardSystem::made();
  _entered = {*this, [this](const GemPtr& gem) {
                --_refillingGems;
                board.boardUtils->gemMovementComplete(gem);
              }};
  for (int column = 0; column < levelData.columns(0); ++column) {
    int row = board.boardUtils->getFirstRow(column);
    if (row >= 0 && row <= board.level().entryPointsRowThreshold) _entryPoints.push_back({row, column});
  }
  resetLastMoveGems();
  createEvenRates();
  Dispatcher& root = *Context::dispatcher();
  root.on<&RefillSystem::placeRandomBooster>(IBoosterEvent::PLACE_RANDOM_BOOSTER, *this);
  root.on<&RefillSystem::onRigModeChanged>(GameEvent::RIG_MODE_CHANGED, *this);
  root.on<&RefillSystem::changeColorDropRate>(GameEvent::BOARD_STABLE, *this);
}

void RefillSystem::resetEntryPointsDisplacements() {
  for (EntryPoint& entry : _entryPoints) entry.displacement = 0;
}

void RefillSystem::resetLastMoveGems() {
  _lastMoveGemsColor = randomColor();
  _lastMoveGemsCnt = 0;
}

int RefillSystem::randomColor() const { return ArrayUtil::getRandomElement(board.level().colors); }

// One piece a call: the leftmost free column comes first.
bool RefillSystem::refillEntryPoints() {
  auto entry = std::ranges::find_if(_entryPoints, [this](auto& entry) { return takesNewGem(entry); });
  if (entry == _entryPoints.end()) return false;
  auto& [row, column, displacement] = *entry;
  GemPtr gem = generateGem();
  gem->x = column * Gem::GEM_SLOT_SIZE.x;
  gem->y = (row - BoardConfig::REFILL_ROW_DISPLACEMENTS[displacement]) * Gem::GEM_SLOT_SIZE.y;
  displacement = std::min(displacement + 1, int(std::size(BoardConfig::REFILL_ROW_DISPLACEMENTS)) - 1);
  ++_refillingGems;
  board.reservedMatrix.set(row, column, gem);
  gem->moveTo(row, column, _entered);
  return true;
}

bool RefillSystem::takesNewGem(const EntryPoint& entry) const {
  auto [row, column, displacement] = entry;
  if (gemsMatrix.get(row, column) || board.reservedMatrix.get(row, column)) return false;
  return std::ranges::none_of(board.inputSystem->gemsSwapped(), [&](const GemPtr& swapped) {
    return swapped && swapped->container() && swapped->row == row && swapped->column == column;
  });
}

GemPtr RefillSystem::generateGem() {
  constexpr int lastMoveGems = 6;  // of one colour, so that something may still happen
  if (Context::gameModel().movesLeft() == 0 && !ending() && _lastMoveGemsCnt < lastMoveGems) {
    ++_lastMoveGemsCnt;
    return make<Gem>(_lastMoveGemsColor, &board, -1, -1);
  }
  const LevelVO& level = board.level();
  auto chance = [](int rate) { return machine().random() * 100 < rate; };
  bool bomb = chance(level.bombRate), crate = chance(level.crateRate), closedCrate = chance(level.crateRate2),
       ball = chance(level.mysteryRate), tortoise = chance(level.tortoiseRate),
       silver = chance(level.silverRate), golden = chance(level.goldenRate),
       bucket = chance(level.waterBucketRate), ladybug = chance(level.ladybugRate);
  if (bomb) {
    board.hasMovesBombs = true;
    return make<MovesBomb>(takeNextColor(), level.bombMoves, &board, -1, -1);
  }
  if (ball) return make<MagicBall>(takeNextColor(), &board, -1, -1);
  if (crate || closedCrate) {
    board.hasBlockers = true;
    return make<Blocker>(&board, -1, -1, crate ? Blocker::BLOCKER_TYPE : Blocker::BLOCKER_CLOSED_TYPE);
  }
  if (tortoise) {
    board.hasTortoises = true;
    return make<Tortoise>(&board, -1, -1);
  }
  if (silver) return make<Gem>(SlotVO::COLOR_SILVER_COIN, &board, -1, -1, Gem::SILVERC_TYPE);
  if (golden) return make<Gem>(SlotVO::COLOR_GOLD_COIN, &board, -1, -1, Gem::GOLDC_TYPE);
  if (bucket) return make<WaterBucket2>(&board, -1, -1);
  auto gem = make<Gem>(takeNextColor(), &board, -1, -1);
  if (ladybug) gem->downstate(Gem::LADYBUG_OVER);
  return gem;
}

void RefillSystem::instantFill() {
  for (auto [row, column] : slotsOf(levelData)) {
    const SlotVO& slot = levelData.get(row, column);
    if (!slot.exists() || slot.isEmpty() || gemsMatrix.get(row, column)) continue;
    const std::vector<int>& colors = board.level().colors;
    size_t number = size_t(slot.color());  // the level's n-th
    int color = number == 0 ? randomColor() : number <= colors.size() ? colors[number - 1] : 0;
    gemsMatrix.set(row, column, make<Gem>(color, &board, row, column));
  }
}

// Turns the pieces of the first filling into what the level's codes say.
void RefillSystem::applyLayout() {
  Pig::STUNS_NUMBER = board.level().pigXmoves;
  Context::gameModel().bossesOnLevel.clear();
  for (auto [row, column] : slotsOf(levelData)) {
    const SlotVO& slot = levelData.get(row, column);
    const GemPtr& old = gemsMatrix.get(row, column);
    bool taken = old && (old->type() == Boss::BOSS_TYPE || old->type() == ColorBasket::COLOR_BASKET_TYPE ||
                         old->type() == WaterBucket::WBUCKET_TYPE);
    if (taken || !slot.exists() || slot.isEmpty()) continue;
    GemPtr gem = createElement(slot, row, column, old ? old->color : randomColor());
    if (slot.has(Serializer::DOUBLE_LOCKED))
      gem->state(Gem::DOUBLE_LOCKED_STATE);
    else if (slot.has(Serializer::LOCKED))
      gem->state(Gem::LOCKED_STATE);
    else if (slot.has(Serializer::ICED))
      gem->state(Gem::ICED_STATE);
    if (slot.has(Serializer::LADYBUG)) gem->downstate(Gem::LADYBUG_OVER);
    put(gem, row, column);
  }
}

// What stood there goes without a word.
void RefillSystem::put(const GemPtr& gem, int row, int column) {
  if (GemPtr old = gemsMatrix.get(row, column))
    board.replace(*old, gem);
  else
    gemsMatrix.set(row, column, gem);
}

static GemPtr marked(bool& flag, GemPtr gem) {
  flag = true;
  return gem;
}

// `color`: of pieces that have one. The first code that is known decides.
GemPtr RefillSystem::createElement(const SlotVO& slot, int row, int column, int color) {
  using S = Serializer;
  const LevelVO& level = board.level();
  if (GemPtr obstacle = createObstacle(slot, row, column)) return obstacle;
  if (slot.has(S::MOVES_BOMB))
    return marked(board.hasMovesBombs, make<MovesBomb>(color, level.bombMoves, &board, row, column));
  if (slot.has(S::MAGIC_BALL)) return make<MagicBall>(color, &board, row, column);
  if (slot.has(S::VDOLL)) {
    auto doll = make<VDoll>(&board, level.vdollHits, row, column, level.vdollIntelligence);
    doll->originalGem = make<Gem>(color, &board, row, column);
    doll->originalGem->removeFromParent();
    return marked(board.hasVDoll, doll);
  }
  if (slot.isMinion())
    return marked(board.hasMinions,
                  slot.has(S::MINION_GENERATOR)
                      ? make<Minion>(&board, row, column, Minion::MINION_GENERATOR_TYPE, level.minionsThrown)
                      : make<Minion>(&board, row, column, Minion::MINION_TYPE, 0, level.minionIntelligence));
  if (GemPtr large = createLarge(slot, row, column)) return large;
  if (slot.has(S::WATER_BUCKET)) return make<WaterBucket2>(&board, row, column);
  if (slot.has(S::TOADSTOOL)) return marked(board.hasToadstools, make<Toadstool>(&board, row, column));
  return createGem(slot, row, column, color);
}

GemPtr RefillSystem::createObstacle(const SlotVO& slot, int row, int column) {
  using S = Serializer;
  const LevelVO& level = board.level();
  if (slot.has(S::BLOCKER)) {
    bool closed = slot.has(S::BLOCKER_CLOSED);
    return marked(
        board.hasBlockers,
        make<Blocker>(&board, row, column, closed ? Blocker::BLOCKER_CLOSED_TYPE : Blocker::BLOCKER_TYPE));
  }
  if (slot.has(S::COLOR_BASKET_SMALL))
    return marked(board.hasColorBaskets,
                  make<ColorBasket>(&board, row, column, slot.colorBasketSmallCounters(),
                                    ColorBasket::COLOR_BASKET_SMALL_TYPE));
  if (slot.has(S::BULL)) return marked(board.hasBulls, make<Bull>(&board, row, column));
  if (slot.isStone()) {
    static constexpr std::pair<S::Code, Gem::Kind> stones[] = {{S::STONE, Stone::STONE_TYPE},
                                                               {S::DOUBLE_STONE, Stone::DOUBLE_STONE_TYPE},
                                                               {S::TRIPLE_STONE, Stone::TRIPLE_STONE_TYPE},
                                                               {S::QUAD_STONE, Stone::QUAD_STONE_TYPE},
                                                               {S::QUINT_STONE, Stone::QUINT_STONE_TYPE}};
    auto stone = std::ranges::find_if(stones, [&](auto& stone) { return slot.has(stone.first); });
    return marked(board.hasStones, make<Stone>(&board, row, column, stone->second));
  }
  if (slot.has(S::MUSHROOM)) return marked(board.hasMushrooms, make<Mushroom>(&board, row, column));
  if (slot.has(S::TORTOISE)) return marked(board.hasTortoises, make<Tortoise>(&board, row, column));
  if (slot.has(S::TORTOISE_NEST)) {
    board.hasTortoises = true;
    return marked(board.hasTortoiseNests, make<TortoiseNest>(&board, row, column));
  }
  if (slot.has(S::PIG)) return marked(board.hasPigs, make<Pig>(&board, row, column));
  if (slot.has(S::MOLE)) return marked(board.hasMoles, make<Mole>(&board, row, column));
  if (slot.has(S::SPITTER))
    return marked(board.hasSpitters, make<Spitter>(&board, row, column, slot.phase(), level.spitterMovesIdle,
                                                   level.spitterRotation));
  if (slot.has(S::CAGE)) return marked(board.hasCages, make<Cage>(&board, row, column, Cage::CAGE_TYPE3));
  if (slot.has(S::CAGE_D))
    return marked(board.hasCagesD, make<CageD>(&board, row, column, CageD::CAGED_TYPE3));
  if (!slot.isVirus()) return nullptr;
  bool generator = slot.has(S::VIRUS_GENERATOR);
  return marked(board.hasVirus, make<Virus>(&board, row, column,
                                            generator ? Virus::VIRUS_GENERATOR_TYPE : Virus::VIRUS_TYPE));
}

GemPtr RefillSystem::createLarge(const SlotVO& slot, int row, int column) {
  using S = Serializer;
  constexpr Slot right{0, 1}, below{1, 0}, corner{1, 1};
  if (slot.has(S::BOSS)) {
    const LevelVO& level = board.level();
    auto boss = make<Boss>(&board, level.bossHits, row, column, slot.bossImmuneColor(), level.bossThrow);
    Context::gameModel().bossesOnLevel.push_back(boss);
    return marked(board.hasBoss, spread(boss, {right, below, corner}));
  }
  if (slot.has(S::COLOR_BASKET))
    return marked(board.hasColorBaskets,
                  spread(make<ColorBasket>(&board, row, column, slot.colorBasketCounters(),
                                           ColorBasket::COLOR_BASKET_TYPE),
                         {right, below, corner}));
  if (slot.has(S::WBUCKET))
    return marked(board.hasWBuckets, spread(make<WaterBucket>(&board, row, column), {below}));
  return nullptr;
}

// A large piece takes these slots, too.
GemPtr RefillSystem::spread(GemPtr gem, std::initializer_list<Slot> offsets) {
  for (Slot offset : offsets) put(gem, gem->row + offset.row, gem->column + offset.column);
  return gem;
}

GemPtr RefillSystem::createGem(const SlotVO& slot, int row, int column, int color) {
  using S = Serializer;
  Gem::Kind type = Gem::NORMAL_TYPE;
  if (slot.has(S::ROW_BOMB)) {
    type = Gem::ROW_BOMB_TYPE, color = 4;
  } else if (slot.has(S::COLUMN_BOMB)) {
    type = Gem::COLUMN_BOMB_TYPE, color = 1;
  } else if (slot.has(S::WRAPPED_BOMB)) {
    type = Gem::WRAPPED_BOMB_TYPE;
    std::vector<int> colors = board.level().colors;
    std::erase_if(colors, [](int color) { return color == 1 || color == 4; });
    if (color == 1 || color == 4) color = ArrayUtil::getRandomElement(colors);
  } else if (slot.has(S::BLUEBERRY)) {
    type = Gem::BLUEBERRY_TYPE;
  } else if (slot.has(S::SILVER_COIN)) {
    type = Gem::SILVERC_TYPE;
  } else if (slot.has(S::GOLDEN_COIN)) {
    type = Gem::GOLDC_TYPE;
  }
  return make<Gem>(color, &board, row, column, type);
}

}  // namespace game
