#include "view/game/systems/DestroySystem.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ArrayUtil.h"
#include "events/IBoosterEvent.h"
#include "events/JellyEvent.h"
#include "model/GameModel.h"
#include "platform/base/Dispatcher.h"
#include "view/game/AnimalCharges.h"
#include "view/game/elements/AimGem.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/elements/MagicBall.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/elements/Pig.h"
#include "view/game/elements/VDoll.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"
#include "view/game/systems/MatchingSystem.h"

using namespace platform;
using core::ArrayUtil;

namespace game {

void DestroySystem::made() {
  BoardSystem::made();
  board.on<&DestroySystem::onGemDestroyed>(BoardEvent::GEM_DESTROYED, *this);
  board.on<&DestroySystem::removeGems>(BoardEvent::REMOVE_GEMS, *this);
  board.on<&DestroySystem::compactGems>(BoardEvent::COMPACT_GEMS, *this);
  board.on<&DestroySystem::smashGem>(BoardEvent::SMASH_GEM, *this);
  board.on<&DestroySystem::explodeAllBoosters>(BoardEvent::EXPLODE_ALL_BOOSTERS, *this);
  BoardEffects& effects = *board.boardEffects;
  board.on<&BoardEffects::hitBossAnimatedEffect>(BoardEvent::HIT_BOSS_ANIMATED, effects);
  board.on<&BoardEffects::hitBossAnimatedEffect2>(BoardEvent::HIT_BOSS_ANIMATED2, effects);
  board.on<&BoardEffects::hitColorBasketAnimatedEffect>(BoardEvent::HIT_COLOR_BASKET_ANIMATED, effects);
  listenToBlasts();
}

void DestroySystem::onDispose() {
  _colorsPool.clear();
  BoardSystem::onDispose();
}

void DestroySystem::removeGems(const HitGems& hit) {
  Context::gameModel().flyingDelay = 0;
  for (const GemPtr& gem : hit.gems) {
    if (!gem) continue;
    if (hit.moveTarget) gem->removeMoveTarget = hit.moveTarget;
    gem->removedByDragon = hit.removedByDragon;
    destroyGem(gem, hit.scoreType, &hit);
  }
  board.boardUtils->dispatchBoardEvent(BoardEvent::START_ENGINE);
  board.inputSystem->onGemsRemoved();
}

void DestroySystem::destroyGem(const GemPtr& gem, std::string_view scoreType, const HitGems* hit) {
  if (disposed() || !gem || gem->removed()) return;
  Context::dispatcher()->send(IBoosterEvent::GENERATE_PETAL, {.color = gem->color, .gem = gem});
  // A special piece that goes off is a plain one from then on. A colour blast removes its own piece at once;
  // it still counts here.
  if (!gem->shield) processSpecialGem(gem);
  if (uncover(*gem)) return;

  const std::string& type = gem->type();
  bool plain = type == Gem::NORMAL_TYPE || type == Gem::BLUEBERRY_TYPE || type == Gem::SILVERC_TYPE;
  if (gem->state() == Gem::DIRTY_STATE)
    gem->remove();
  else if (plain && gem->state().empty())
    destroyPlain(*gem, scoreType);
  else if (!hitObstacle(gem, hit) && gem->state() == Gem::SNOW_STATE)
    hitSnowball(*gem, hit);
}

// A cover takes the hit.
bool DestroySystem::uncover(Gem& gem) {
  struct Cover {
    Gem::Kind state, below;
    const ScoreEvent::Type& score;
  };
  static constexpr Cover covers[] = {
      {Gem::DOUBLE_LOCKED_STATE, Gem::LOCKED_STATE, ScoreEvent::SCORE_UNLOCK_GEM},
      {Gem::LOCKED_STATE, {}, ScoreEvent::SCORE_UNLOCK_GEM},
      {Gem::ICED_STATE, {}, ScoreEvent::SCORE_REMOVE_ICE},
      {Gem::SACK_STATE, {}, ScoreEvent::SCORE_REMOVE_SACK},
      {Gem::SPIT_STATE, {}, ScoreEvent::SCORE_REMOVE_SPIT}};
  if (gem.state().empty()) return false;
  auto cover = std::ranges::find(covers, gem.state(), &Cover::state);
  if (cover == std::end(covers)) return false;
  gem.state(cover->below);
  score(cover->score, gem);
  return true;
}

void DestroySystem::destroyPlain(Gem& gem, std::string_view scoreType) {
  if (gem.exploding() || gem.shield) return;
  takeLadybug(gem);
  clearJelly(gem);
  if (!scoreType.empty() && scoreType != ScoreEvent::SCORE_MATCH_3.name)
    Context::dispatcher()->send(ScoreEvent::Type{scoreType},
                                {.pos = gem.pos(), .color = gem.color, .countMult = gem.countMult});
  gem.remove();
}

// Blasts take the piece with its snow, the others only melt it.
void DestroySystem::hitSnowball(Gem& gem, const HitGems* hit) {
  if (gem.destroyedByBooster) {
    gem.remove();
  } else if (hit && (hit->removedByDragon || hit->removedByBull)) {
    gem.lives(0);
    gem.stateOnly({});
  }
}

void DestroySystem::score(const ScoreEvent::Type& reason, const Gem& gem) {
  Context::dispatcher()->send(reason,
                              {.pos = gem.pos(), .row = gem.row, .column = gem.column, .color = gem.color});
}

void DestroySystem::takeLadybug(Gem& gem) {
  if (gem.downstate() != Gem::LADYBUG_OVER) return;
  Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_LADYBUG, {.pos = gem.pos()});
  gem.downstate({});
}

void DestroySystem::clearJelly(const Gem& gem) {
  Context::dispatcher()->send(JellyEvent::CLEAR_JELLY, {.row = gem.row, .column = gem.column});
}

void DestroySystem::processSpecialGem(const GemPtr& gem) {
  if (!gem->isExplosive() || gem->type() == Gem::COLOR_BOMB_TYPE || !gem->state().empty()) return;
  std::string type = gem->type();
  gem->exploding(false);
  gem->type(Gem::NORMAL_TYPE);
  BoardUtils& utils = *board.boardUtils;
  if (type == Gem::ROW_BOMB_TYPE)
    utils.dispatchBoardEvent(BoardEvent::STRIPED_BLOW,
                             {.gem = gem, .direction = MatchingSystem::DIR_HORIZONTAL});
  else if (type == Gem::COLUMN_BOMB_TYPE)
    utils.dispatchBoardEvent(BoardEvent::STRIPED_BLOW,
                             {.gem = gem, .direction = MatchingSystem::DIR_VERTICAL});
  else if (gem->color == 3)
    utils.dispatchBoardEvent(BoardEvent::WRAPPED_BLOW, {.gem = gem, .color = 3});
  else if (gem->color == 2)
    utils.dispatchBoardEvent(BoardEvent::X_BLOW, {.gem = gem, .radius = 8, .color = 2});
  else if (gem->color == 5)
    utils.dispatchBoardEvent(BoardEvent::COLOR_BLOW, {.gem = gem, .color = gem->destroyedWithColor});
}

void DestroySystem::explodeAllBoosters() {
  Gems bombs;
  for (auto [row, column] : slotsOf(gemsMatrix)) {
    const GemPtr& gem = gemsMatrix.get(row, column);
    if (gem && gem->isExplosive() && gem->type() != Gem::COLOR_BOMB_TYPE) bombs.push_back(gem);
  }
  ArrayUtil::shuffleArray(bombs);
  for (const GemPtr& gem : bombs) processSpecialGem(gem);
}

static const ScoreEvent::Type* scoreOfShape(std::string_view gemType) {
  if (gemType == Gem::COLOR_BOMB_TYPE) return &ScoreEvent::SCORE_MATCH_5;
  if (gemType == Gem::WRAPPED_BOMB_TYPE) return &ScoreEvent::SCORE_MATCH_TL;
  if (gemType == Gem::ROW_BOMB_TYPE || gemType == Gem::COLUMN_BOMB_TYPE) return &ScoreEvent::SCORE_MATCH_4;
  return nullptr;
}

// A match of more than three, or of silver coins, whose middle one turns into gold.
void DestroySystem::compactGems(const HitGems& match) {
  if (!board.playing) return removeGems(match);
  GemPtr chosen = chooseGem(match.gems);
  int color = match.gems.front()->color;
  board.inputSystem->onGemsRemoved();

  GemPtr stays;
  if (chosen->type() == Gem::SILVERC_TYPE) {
    stays = make<Gem>(SlotVO::COLOR_GOLD_COIN, &board, chosen->row, chosen->column, Gem::GOLDC_TYPE);
    Context::soundsManager().playSound("house_build");
  } else if (chosen->type() == MagicBall::MAGIC_BALL_TYPE) {
    stays = make<Gem>(chosen->color, &board, chosen->row, chosen->column);
  }
  if (stays) {
    takeLadybug(*chosen);
    board.replace(*chosen, stays);
    chosen = stays;
  } else {
    chosen->state({});
  }

  if (auto* shape = scoreOfShape(match.gemType))
    Context::dispatcher()->send(*shape, {.pos = chosen->pos(), .color = color});
  clearJelly(*chosen);
  for (const GemPtr& gem : match.gems) destroyGem(gem);
  Context::dispatcher()->send(IBoosterEvent::Type{match.matchType}, {.color = color,
                                                                     .gems = match.gems,
                                                                     .matchedGem = match.matchedGem,
                                                                     .gemType = match.gemType,
                                                                     .userTriggered = true,
                                                                     .gemsNum = match.gemsNum});
  board.boardUtils->dispatchBoardEvent(BoardEvent::START_ENGINE);
}

// Where a match is counted: at a swapped piece, else at one that can move. Of coins it is the middle one.
GemPtr DestroySystem::chooseGem(const Gems& gems) const {
  if (gems.front()->color == SlotVO::COLOR_SILVER_COIN) return gems[gems.size() / 2];
  Gems candidates;
  const InputSystem::Pair& swapped = board.inputSystem->gemsSwapped();
  std::ranges::copy_if(gems, std::back_inserter(candidates),
                       [&](const GemPtr& gem) { return gem == swapped[0] || gem == swapped[1]; });
  if (candidates.empty()) std::ranges::copy_if(gems, std::back_inserter(candidates), &Gem::isMovable);
  return ArrayUtil::getRandomElement(candidates.empty() ? gems : candidates);
}

// A piece has left for good: its slot is free.
void DestroySystem::onGemDestroyed(const OneGem& event) {
  const GemPtr& gem = event.gem;
  for (Slot offset : {Slot{0, 0}, Slot{0, 1}, Slot{1, 0}, Slot{1, 1}}) {  // as large as it may be
    int row = gem->row + offset.row, column = gem->column + offset.column;
    for (Grid<GemPtr>* grid : {&gemsMatrix, &board.reservedMatrix})
      if (grid->get(row, column) == gem) grid->set(row, column, nullptr);
  }
  if (!board.playing) return;
  takeLadybug(*gem);  // of a bomb, a ball or an obstacle
  board.animalCharges->keepAim(gem);
  const std::string& type = gem->type();
  if (type == Boss::BOSS_TYPE || type == VDoll::VDOLL_TYPE) board.moveDestroyedVirus = true;
  if (!board.engineRunning()) board.boardUtils->dispatchBoardEvent(BoardEvent::START_ENGINE);

  static constexpr Gem::Kind counted[] = {
      Gem::NORMAL_TYPE, Gem::BLUEBERRY_TYPE, Gem::SILVERC_TYPE,  Gem::GOLDC_TYPE,
      Pig::PIG_TYPE,    Pig::PIG_TYPE2,      Pig::PIG_STUN_TYPE, MovesBomb::MOVES_BOMB_TYPE};
  if (std::ranges::find(counted, type) == std::end(counted)) return;
  ++Context::gameModel().gemsDestroyedThisMove;
  if (gem->earlyDestroyForCollecting) return;
  bool dirty = gem->state() == Gem::DIRTY_STATE;
  Context::dispatcher()->send(ScoreEvent::DESTROY_GEM, {.pos = gem->pos(),
                                                        .row = gem->row,
                                                        .column = gem->column,
                                                        .color = gem->color,
                                                        .countMult = dirty ? -1 : gem->countMult});
  if (gem->color) clearJelly(*gem);
}

}  // namespace game
