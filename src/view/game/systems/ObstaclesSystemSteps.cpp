// What the other obstacles do in their turn, and the nests when they are hit.
#include "controller/Context.h"
#include "core/utils/ArrayUtil.h"
#include "events/ScoreEvent.h"
#include "events/TutorialEvent.h"
#include "model/TutorialsModel.h"
#include "platform/Machine.h"
#include "view/game/elements/AimGem.h"
#include "view/game/elements/Blocker.h"
#include "view/game/elements/CageD.h"
#include "view/game/elements/MagicBall.h"
#include "view/game/elements/Mole.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/elements/Spitter.h"
#include "view/game/elements/Tortoise.h"
#include "view/game/elements/TortoiseNest.h"
#include "view/game/elements/Virus.h"
#include "view/game/elements/WaterBucket.h"
#include "view/game/elements/WaterBucket2.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/ObstaclesSystem.h"
#include "view/game/systems/PredictionSystem.h"

using namespace platform;
using core::ArrayUtil;

namespace game {
namespace {

bool isPlain(const Gem& gem) { return gem.type() == Gem::NORMAL_TYPE && gem.state().empty(); }
bool hasLadybug(const Gem& gem) { return gem.downstate() == Gem::LADYBUG_OVER; }

// Whether a web may cover the piece: obstacles, coins and berries stay free.
bool canBeInfected(const Gem& gem) {
  bool collected = gem.color == SlotVO::COLOR_BLUEBERRY || gem.color == SlotVO::COLOR_SILVER_COIN ||
                   gem.color == SlotVO::COLOR_GOLD_COIN;
  return gem.isMovable() && !collected && gem.type() != MovesBomb::MOVES_BOMB_TYPE &&
         gem.type() != AimGem::AIM_TYPE && !dynamic_cast<const Blocker*>(&gem) &&
         !dynamic_cast<const Tortoise*>(&gem) && !dynamic_cast<const WaterBucket2*>(&gem);
}

}  // namespace

// Snow.

void ObstaclesSystem::meltAndGenerateSnowballs() {
  for (const GemPtr& gem : allThat([](const Gem& gem) { return gem.state() == Gem::SNOW_STATE; })) {
    gem->lives(gem->lives() - 1);
    if (gem->lives() <= 0) gem->state({});
  }
  Gems candidates = ArrayUtil::shuffle(allThat(isPlain));
  if (board.level().number == 101 && !std::exchange(_hasSnowPlacedForTutor, true))
    if (const GemPtr& gem = gemsMatrix.get(3, 3); ArrayUtil::arrayContainsValue(candidates, gem))
      candidates = {gem};
  size_t flakes = size_t(std::max(board.level().snowBallDropNumber, 0));
  for (size_t i = 0; i < std::min(flakes, candidates.size()); ++i)
    candidates[i]->coverWithSnow(board.level().snowBallMeltMoves);
}

// Moles.

void ObstaclesSystem::moveMoles() {
  const BoardUtils& utils = *board.boardUtils;
  Gems candidates = ArrayUtil::shuffle(utils.filterWithSpinners(utils.getGemsForEating()));
  if (GemPtr gem = lessonTarget("level751_1_match", {2, 2}, _hasPlacedForTutorial)) candidates = {gem};
  auto moles = all<Mole>();  // without their holes, one of which may be a mole in a moment
  std::erase_if(moles, [](const auto& mole) { return mole->type() != Mole::MOLE_TYPE; });
  for (const auto& mole : moles)
    if (!std::exchange(mole->dontMoveAtFirst, false) && !candidates.empty()) moveMole(mole, candidates);
}

void ObstaclesSystem::moveMole(const std::shared_ptr<Mole>& mole, Gems& candidates) {
  mole->transformToHole();
  auto [row, column] = mole->getNextPos(candidates);
  GemPtr there = gemsMatrix.get(row, column);
  if (auto* hole = dynamic_cast<Mole*>(there.get()); hole && hole->_positions == mole->_positions) {
    hole->transformToMole();
    return hole->updateProps(*mole);
  }
  auto next = make<Mole>(&board, row, column);
  next->copyProps(*mole);
  if (there && hasLadybug(*there))
    Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_LADYBUG, {.pos = there->pos()});
  if (there)
    board.replace(*there, next, Mole::WAIT);
  else
    board.boardUtils->gemMovementComplete(next);
  if (next->currentPosIndex() == 2 && !std::exchange(_hasAllHolesAppearedForTutorial, true)) onHolesPlaced();
}

void ObstaclesSystem::onHolesPlaced() {
  auto tell = [level = board.level().number] {
    TutorialsModel::tell(TutorialEvent::TUTORIAL_TRIGGER_HOLES_PLACED, level);
  };
  machine().tweens.after(2, {*this, tell});
}

// What grows back when it wasn't hit in this move.

void ObstaclesSystem::revertTortoisesState() {
  bool reverted = false;
  for (const auto& tortoise : all<Tortoise>()) {
    if (std::exchange(tortoise->justChanged, false)) continue;
    if (tortoise->type() != Tortoise::TORTOISE_TYPE2) tortoise->type(Tortoise::TORTOISE_TYPE2);
    reverted = true;
  }
  if (reverted) board.predictionSystem->calcGameProgress();
}

void ObstaclesSystem::revertCagesDState() {
  bool regrew = false;
  for (const auto& cage : all<CageD>()) {
    if (std::exchange(cage->hitted, false) || cage->type() == CageD::CAGED_TYPE3) continue;
    cage->type(cage->type() == CageD::CAGED_TYPE1 ? CageD::CAGED_TYPE2 : CageD::CAGED_TYPE3);
    regrew = true;
  }
  if (regrew) board.predictionSystem->calcGameProgress();
}

// Viruses: one new web in a turn, however many there are.

void ObstaclesSystem::spreadViruses() {
  auto viruses = all<Virus>();
  if (viruses.empty()) {
    board.hasVirus = false;
    return;
  }
  Gems candidates;
  for (const auto& virus : viruses)
    for (const GemPtr& neighbor : board.boardUtils->getNeighbors(*virus))
      if (canBeInfected(*neighbor) && !ArrayUtil::arrayContainsValue(candidates, neighbor))
        candidates.push_back(neighbor);
  if (GemPtr gem = ArrayUtil::getRandomElement(candidates))
    gemsMatrix.set(gem->row, gem->column, make<Virus>(&board, gem->row, gem->column, Virus::VIRUS_TYPE, gem));
}

// Spitters.

void ObstaclesSystem::rotateSpitters() {
  for (const auto& spitter : all<Spitter>())
    spitter->rotateMe({*this, [this](Spitter& spitter) { spitOnGems(spitter); }});
}

void ObstaclesSystem::spitOnGems(const Spitter& spitter) {
  static constexpr std::string_view NETTED[] = {Gem::NORMAL_TYPE,           Gem::ROW_BOMB_TYPE,
                                                Gem::COLUMN_BOMB_TYPE,      Gem::WRAPPED_BOMB_TYPE,
                                                MagicBall::MAGIC_BALL_TYPE, MovesBomb::MOVES_BOMB_TYPE};
  constexpr int reach = 9;
  constexpr double delay = 0.1;
  if (!board.playing) return;
  Slot step = spitter.getCurrentDirection();
  int netted = 0;
  for (int i = 1; i <= reach; ++i) {
    const GemPtr& gem = gemsMatrix.get(spitter.row + i * step.row, spitter.column + i * step.column);
    if (!gem || gem->removed() || !gem->state().empty() || gem->color >= 6) continue;
    if (std::ranges::find(NETTED, gem->type()) == std::end(NETTED)) continue;
    gem->setAnimatableState(Gem::SPIT_STATE, delay * i + delay);
    ++netted;
  }
  board.state.actionStarted();
  machine().tweens.after(delay * netted + delay, {*this, [this] { board.state.actionEnded(); }});
}

// Water buckets.

void ObstaclesSystem::wbucketsThrow() {
  if (!board.playing) return;
  Gems targets = ArrayUtil::shuffle(board.boardUtils->getFreeGems());
  if (targets.empty()) return;  // the full ones wait for a later turn
  size_t next = 0;
  for (const auto& bucket : all<WaterBucket>()) {
    if (!bucket->filled()) continue;
    Gems berries;
    for (; berries.size() < 3 && next < targets.size(); ++next) {
      const GemPtr& gem = targets[next];
      berries.push_back(
          make<Gem>(SlotVO::COLOR_BLUEBERRY, &board, gem->row, gem->column, Gem::BLUEBERRY_TYPE));
      board.replace(*gem, berries.back(), Obstacle::THROW_TIME);
    }
    bucket->spitOn(berries);
  }
}

// Nests.

void ObstaclesSystem::tortoiseNestSpitting(TortoiseNest& nest) {
  if (auto tortoise = getPlaceForNewTortoise()) nest.spitOn(tortoise);
}

std::shared_ptr<Tortoise> ObstaclesSystem::getPlaceForNewTortoise() {
  GemPtr gem = ArrayUtil::getRandomElement(board.boardUtils->getGemsForEating());
  if (!gem) return nullptr;
  auto tortoise = make<Tortoise>(&board, gem->row, gem->column);
  board.replace(*gem, tortoise, Obstacle::THROW_TIME);
  board.hasTortoises = true;
  return tortoise;
}

}  // namespace game
