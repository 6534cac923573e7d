// What a hit does to everything that isn't a plain piece, and what the smash does to all.
#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ArrayUtil.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "platform/base/Dispatcher.h"
#include "view/game/elements/Blocker.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/Cage.h"
#include "view/game/elements/CageD.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/elements/MagicBall.h"
#include "view/game/elements/Minion.h"
#include "view/game/elements/Mole.h"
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
#include "view/game/elements/WaterBucket2.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/DestroySystem.h"
#include "view/game/systems/ObstaclesSystem.h"
#include "view/game/systems/PredictionSystem.h"

using namespace platform;

namespace game {

namespace {

// "stone3" becomes "stone2". False at the last stage.
bool weaken(Gem& gem) {
  std::string type = gem.type();
  if (type.back() <= '1') return false;
  --type.back();
  gem.type(type);
  return true;
}

template <class T>
T* as(const GemPtr& gem) {
  return dynamic_cast<T*>(gem.get());
}

void sound(const char* id) { Context::soundsManager().playSound(id); }

}  // namespace

bool DestroySystem::hitObstacle(const GemPtr& gem, const HitGems* hit) {
  return hitAnimal(gem, hit) || hitWithStages(*gem, hit) || hitItem(gem) || hitLarge(gem, hit);
}

bool DestroySystem::hitAnimal(const GemPtr& gem, const HitGems* hit) {
  bool dragon = hit && hit->removedByDragon;
  if (auto mole = as<Mole>(gem)) {
    if (mole->destroyedByBooster || dragon || (hit && hit->removedByBull)) removeMole(*mole);
  } else if (auto nest = as<TortoiseNest>(gem)) {
    sound("stone");
    board.obstaclesSystem->tortoiseNestSpitting(*nest);
  } else if (auto pig = as<Pig>(gem)) {
    sound("stone");
    score(ScoreEvent::SCORE_STUN_PIG, *pig);
    pig->stunCounter = Pig::STUNS_NUMBER;
    pig->justStunned = !dragon;
    pig->type(Pig::PIG_STUN_TYPE);
  } else if (auto minion = as<Minion>(gem)) {
    if (minion->type() == Minion::MINION_GENERATOR_TYPE) return minion->hit(), true;
    score(ScoreEvent::SCORE_KILL_MINION, *minion);
    sound("minionKilled");
    minion->remove();
  } else {
    return false;
  }
  return true;
}

// Obstacles that lose one stage with each hit.
bool DestroySystem::hitWithStages(Gem& gem, const HitGems* hit) {
  if (auto mushroom = dynamic_cast<Mushroom*>(&gem)) {
    score(ScoreEvent::SCORE_BREAK_STONE, gem);
    if (gem.destroyedByBooster || (hit && hit->removedByDragon)) return gem.remove(), true;
    sound("stone");
    if (!weaken(gem)) return mushroom->transformToStone(getPlaceForNewMushroom()), true;
  } else if (dynamic_cast<Stone*>(&gem)) {
    score(ScoreEvent::SCORE_BREAK_STONE, gem);
    sound("stone");
    if (!weaken(gem)) gem.remove();
  } else if (dynamic_cast<Tortoise*>(&gem)) {
    sound("stone");
    sound("wormHit");
    if (weaken(gem))
      score(ScoreEvent::SCORE_BREAK_TORTOISE, gem);
    else
      gem.remove();
  } else if (auto growing = dynamic_cast<CageD*>(&gem); growing || dynamic_cast<Cage*>(&gem)) {
    if (weaken(gem)) {
      sound("worm_hide");
      if (growing) growing->hitted = true;
    } else {
      sound("cage_showbird");
      score(ScoreEvent::SCORE_REMOVE_CAGE, gem);
      gem.remove();
    }
  } else {
    return false;
  }
  board.predictionSystem->calcGameProgress();
  return true;
}

bool DestroySystem::hitItem(const GemPtr& gem) {
  const std::string& type = gem->type();
  bool uncovered = gem->state().empty();
  if (auto toadstool = as<Toadstool>(gem)) {
    toadstool->collect();
    score(ScoreEvent::SCORE_REMOVE_TOADSTOOL, *gem);
  } else if (uncovered && (type == MovesBomb::MOVES_BOMB_TYPE || type == Gem::GOLDC_TYPE)) {
    score(ScoreEvent::SCORE_REMOVE_MOVES_BOMB, *gem);
    if (type == MovesBomb::MOVES_BOMB_TYPE) clearJelly(*gem);
    gem->remove();
  } else if (uncovered && type == Blocker::BLOCKER_CLOSED_TYPE) {
    gem->type(Blocker::BLOCKER_TYPE);
    sound("apple_crate_open");
  } else if (uncovered && type == Blocker::BLOCKER_TYPE) {
    score(ScoreEvent::SCORE_REMOVE_BLOCKER, *gem);
    gem->remove();
  } else if (type == Virus::VIRUS_TYPE) {
    score(ScoreEvent::SCORE_REMOVE_VIRUS, *gem);
    sound("web");
    gem->remove();
  } else if (as<MagicBall>(gem)) {
    breakMagicBall(gem);
  } else if (as<WaterBucket2>(gem)) {
    clearJelly(*gem);
    gem->remove();
  } else {
    return false;
  }
  return true;
}

bool DestroySystem::hitLarge(const GemPtr& gem, const HitGems* hit) {
  Point pos = gem->pos();  // a last hit may take the picture away
  auto scoreHere = [pos](const ScoreEvent::Type& reason) {
    Context::dispatcher()->send(reason, {.pos = pos});
  };
  if (auto bucket = as<WaterBucket>(gem)) {
    bucket->fill();
  } else if (auto basket = as<ColorBasket>(gem)) {
    bool complete = basket->removedByDragon      ? basket->hit(HelpersModel::DRAGON)
                    : basket->destroyedByBooster ? false  // blasts pass it by
                    : hit && hit->color > 0      ? basket->hitWithColor(hit->color)
                                                 : basket->hitWithColor(basket->destroyedWithColor);
    basket->destroyedByBooster = false;
    if (complete) scoreHere(ScoreEvent::SCORE_REMOVE_CBASKET);
  } else if (as<Boss>(gem)) {
    hitBoss(gem, hit && hit->adjance ? 1 : 2, 1);
  } else if (auto doll = as<VDoll>(gem)) {
    if (!board.playing) return doll->dispose(), true;
    if (!doll->hit()) return true;
    if (doll->hidesLadybug()) scoreHere(ScoreEvent::SCORE_REMOVE_LADYBUG);
    scoreHere(ScoreEvent::SCORE_KILL_VDOLL);
  } else {
    return false;
  }
  return true;
}

// True when that beats the boss.
bool DestroySystem::hitBoss(const GemPtr& gem, int times, int strength) {
  if (!board.playing) return gem->dispose(), false;
  Point pos = gem->pos();
  bool killed = false;
  while (!killed && times-- > 0) killed = as<Boss>(gem)->hit(strength);
  if (!killed) return false;
  Context::gameModel().removeActualBoss(*gem);
  Context::dispatcher()->send(ScoreEvent::SCORE_KILL_BOSS, {.pos = pos});
  return true;
}

// What comes out of it takes its slot.
void DestroySystem::breakMagicBall(const GemPtr& gem) {
  if (!board.playing) return gem->dispose();
  score(ScoreEvent::SCORE_BREAK_MAGIC_BALL, *gem);
  clearJelly(*gem);
  GemPtr content = as<MagicBall>(gem)->breakApart();
  gemsMatrix.set(gem->row, gem->column, content);
  board.hasStones |= bool(as<Stone>(content));
  board.hasBlockers |= bool(as<Blocker>(content));
}

// A mole that is hit goes with all its holes; a hole that is hit goes alone.
void DestroySystem::removeMole(Mole& mole) {
  if (mole.type() != Mole::MOLE_TYPE) return mole.remove();
  score(ScoreEvent::SCORE_REMOVE_MOLE, mole);
  auto family = mole._positions;  // shrinks while they go
  for (auto [row, column] : slotsOf(gemsMatrix)) {
    auto one = std::dynamic_pointer_cast<Mole>(gemsMatrix.get(row, column));
    if (!one || one->_positions != family) continue;
    one->remove();
    gemsMatrix.set(row, column, nullptr);
  }
}

// Null when no plain piece is free.
std::shared_ptr<Mushroom> DestroySystem::getPlaceForNewMushroom() {
  GemPtr place = core::ArrayUtil::getRandomElement(board.boardUtils->getFreeGems());
  if (!place) return nullptr;
  auto mushroom = make<Mushroom>(&board, place->row, place->column);
  board.replace(*place, mushroom, Obstacle::THROW_TIME);
  return mushroom;
}

void DestroySystem::smashGem(const OneGem& event) {
  if (event.gem && !event.gem->removed()) obliterateGem(event.gem);  // else another blow was faster
  board.boardUtils->dispatchBoardEvent(BoardEvent::START_ENGINE);    // the last goal may be met
}

// Stronger than a hit: takes all covers and stages at once. False when the piece stays.
bool DestroySystem::obliterateGem(const GemPtr& gem) {
  bool cage = as<Cage>(gem) || as<CageD>(gem);
  if (as<Tortoise>(gem)) sound("wormHit");
  if (cage) sound("cage_showbird");
  takeLadybug(*gem);
  if (auto doll = as<VDoll>(gem); doll && doll->hidesLadybug()) score(ScoreEvent::SCORE_REMOVE_LADYBUG, *gem);
  if (as<Virus>(gem)) {
    score(ScoreEvent::SCORE_REMOVE_VIRUS, *gem);
    gem->remove();
    return true;
  }
  gem->state({});
  if (as<Blocker>(gem)) score(ScoreEvent::SCORE_REMOVE_BLOCKER, *gem);
  if (cage) score(ScoreEvent::SCORE_REMOVE_CAGE, *gem);
  if (auto mole = as<Mole>(gem)) removeMole(*mole);

  if (auto toadstool = as<Toadstool>(gem)) {
    toadstool->collect();
    score(ScoreEvent::SCORE_REMOVE_TOADSTOOL, *gem);
    return false;
  }
  if (as<MagicBall>(gem)) return breakMagicBall(gem), true;
  if (as<Boss>(gem)) return hitBoss(gem, 1, 4);
  if (auto basket = as<ColorBasket>(gem)) {
    Point pos = gem->pos();
    if (!basket->hit()) return false;
    Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_CBASKET, {.pos = pos});
    clearJelly(*gem);
    return true;
  }
  if (auto bucket = as<WaterBucket>(gem)) {
    bucket->forceFill();
    board.obstaclesSystem->wbucketsThrow();
    return false;
  }
  if (auto nest = as<TortoiseNest>(gem)) return board.obstaclesSystem->tortoiseNestSpitting(*nest), false;

  processSpecialGem(gem);
  gem->remove();
  clearJelly(*gem);
  if (!as<WaterBucket2>(gem)) clearJelly(*gem);  // two layers
  return true;
}

}  // namespace game
