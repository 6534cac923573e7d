// What matches do to the obstacles beside them.
#include "controller/Context.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "view/game/elements/Blocker.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/Cage.h"
#include "view/game/elements/CageD.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/elements/Minion.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/elements/Mushroom.h"
#include "view/game/elements/Pig.h"
#include "view/game/elements/Stone.h"
#include "view/game/elements/Toadstool.h"
#include "view/game/elements/Tortoise.h"
#include "view/game/elements/TortoiseNest.h"
#include "view/game/elements/VDoll.h"
#include "view/game/elements/Virus.h"
#include "view/game/elements/WaterBucket.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/ObstaclesSystem.h"

using namespace platform;

namespace game {
namespace {

template <class T>
bool is(const Gem& gem) {
  return dynamic_cast<const T*>(&gem);
}
bool isVirus(const Gem& gem) { return gem.type() == Virus::VIRUS_TYPE; }
bool isMortalMushroom(const Gem& gem) {
  auto* mushroom = dynamic_cast<const Mushroom*>(&gem);
  return mushroom && !mushroom->immortal;
}
bool isNetted(const Gem& gem) {
  return gem.state() == Gem::SPIT_STATE &&
         (gem.type() == Gem::NORMAL_TYPE || gem.type() == MovesBomb::MOVES_BOMB_TYPE ||
          gem.type() == Gem::ROW_BOMB_TYPE || gem.type() == Gem::COLUMN_BOMB_TYPE ||
          gem.type() == Gem::WRAPPED_BOMB_TYPE);
}
bool isMinionInReach(const Gem& gem) {
  auto* minion = dynamic_cast<const Minion*>(&gem);
  return minion && !minion->flying();
}
bool isDollOrSack(const Gem& gem) { return is<VDoll>(gem) || gem.state() == Gem::SACK_STATE; }

// The obstacles that are hit for standing beside a match, in the order of the hits.
struct Adjacent {
  bool Board::*present;
  bool (*isHit)(const Gem&);
};
constexpr Adjacent BEFORE_VIRUSES[] = {
    {&Board::hasStones, is<Stone>},
    {&Board::hasBlockers, is<Blocker>},
    {&Board::hasWBuckets, is<WaterBucket>},
};
constexpr Adjacent AFTER_VIRUSES[] = {
    {&Board::hasTortoises, is<Tortoise>},
    {&Board::hasTortoiseNests, is<TortoiseNest>},
    {&Board::hasPigs, is<Pig>},
    {&Board::hasCages, is<Cage>},
    {&Board::hasCagesD, is<CageD>},
    {&Board::hasMushrooms, isMortalMushroom},
    {&Board::hasSpitters, isNetted},
    {&Board::hasVDoll, isDollOrSack},
    {&Board::hasMinions, isMinionInReach},
};

// One hit for each. Obstacles that go thereby hit nothing beside them: only matches do.
void hitThose(const Board& board, const std::vector<GemPtr>& neighbors, bool (*isHit)(const Gem&)) {
  std::vector<GemPtr> hit;
  for (const GemPtr& gem : neighbors)
    if (isHit(*gem)) hit.push_back(gem);
  if (!hit.empty()) board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = std::move(hit)});
}

template <size_t N>
void hitPresent(const Board& board, const std::vector<GemPtr>& neighbors, const Adjacent (&kinds)[N]) {
  for (const Adjacent& kind : kinds)
    if (board.*kind.present) hitThose(board, neighbors, kind.isHit);
}

}  // namespace

// The matched pieces are marked as removed already: DestroySystem hears the same event first.
void ObstaclesSystem::onGemsAffected(const HitGems& hit) {
  if (!board.playing || !hit.userTriggered) return;
  for (const GemPtr& gem : Gems(hit.gems)) {
    if (!gem || gem->color == 0 || !gem->removed()) continue;
    Gems neighbors = board.boardUtils->getNeighbors(*gem, hit.gems);
    if (neighbors.empty()) continue;
    if (board.hasBoss) destroyAdjacentBosses(gem, neighbors);
    if (board.hasColorBaskets) destroyAdjacentColorBaskets(gem, neighbors);
    hitPresent(board, neighbors, BEFORE_VIRUSES);
    if (board.hasVirus) destroyAdjacentViruses(neighbors);
    hitPresent(board, neighbors, AFTER_VIRUSES);
    if (board.hasToadstools) destroyAdjacentToadstools(neighbors);
  }
}

// However a coloured piece goes, it takes the webs beside it along.
void ObstaclesSystem::onGemDestroyed(const OneGem& destroyed) {
  const GemPtr& gem = destroyed.gem;
  if (!board.playing || !gem) return;
  if (is<Virus>(*gem)) board.moveDestroyedVirus = true;
  if (board.hasVirus && gem->color != 0 && gem != _smashedGem)
    destroyAdjacentViruses(board.boardUtils->getNeighbors(*gem));
}

void ObstaclesSystem::destroyAdjacentViruses(const Gems& neighbors) {
  if (std::ranges::any_of(neighbors, [](const GemPtr& gem) { return isVirus(*gem); }))
    board.moveDestroyedVirus = true;
  hitThose(board, neighbors, isVirus);
}

// Of several bosses only one is hit: the first that the colour hurts.
void ObstaclesSystem::destroyAdjacentBosses(const GemPtr& gem, const Gems& neighbors) {
  if (Context::gameModel().mode() != GameModel::BOSS_MODE) return;
  std::shared_ptr<Boss> target;
  for (const GemPtr& neighbor : neighbors)
    if (auto boss = std::dynamic_pointer_cast<Boss>(neighbor))
      if (!target || (target->isImmune(*gem) && !boss->isImmune(*gem))) target = boss;
  if (!target) return;
  bool immune = target->isImmune(*gem);
  board.boardUtils->dispatchBoardEvent(BoardEvent::HIT_BOSS_ANIMATED, {gem, target, immune});
  if (!immune)
    board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {target}, .adjance = true});
}

void ObstaclesSystem::destroyAdjacentColorBaskets(const GemPtr& gem, const Gems& neighbors) {
  Gems baskets;
  for (const GemPtr& neighbor : neighbors) {
    auto basket = std::dynamic_pointer_cast<ColorBasket>(neighbor);
    if (!basket || !basket->hasColor(gem->color)) continue;
    board.boardUtils->dispatchBoardEvent(BoardEvent::HIT_COLOR_BASKET_ANIMATED, {gem, basket});
    baskets.push_back(basket);
  }
  if (!baskets.empty())
    board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS,
                                         {.gems = std::move(baskets), .adjance = true, .color = gem->color});
}

void ObstaclesSystem::destroyAdjacentToadstools(const Gems& neighbors) {
  for (const GemPtr& neighbor : neighbors)
    if (auto* toadstool = dynamic_cast<Toadstool*>(neighbor.get())) {
      toadstool->collect();
      Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_TOADSTOOL,
                                  {.pos = toadstool->pos(), .color = toadstool->color});
    }
}

}  // namespace game
