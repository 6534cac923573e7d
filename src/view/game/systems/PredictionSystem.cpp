#include "view/game/systems/PredictionSystem.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "model/UserModel.h"
#include "view/game/elements/Toadstool.h"
#include "view/game/elements/Tortoise.h"
#include "view/game/elements/WaterBucket2.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/RefillSystem.h"

namespace game {
namespace {

constexpr int raisingPasses = 5;

void announce() { Context::dispatcher()->send(GameEvent::UPDATE_GAME_PROGRESS); }

}  // namespace

void PredictionSystem::made() {
  BoardSystem::made();
  Context::dispatcher()->on<&PredictionSystem::calcGameProgress>(GameEvent::GAME_STARTED, *this);
  Context::dispatcher()->on<&PredictionSystem::calcGameProgress>(GameEvent::MOVES_LEFT_CHANGE, *this);
}

void PredictionSystem::calcRequiredMatches() {
  if (!SetupMap::ACTIVE_RIG_SYSTEM) return;
  _matches.prepare();
  matchesRequired = matchesLeft = _matches.estimate();
  movesProgress = matchesProgress = movesProgressFuu = matchesProgressFuu = 1;
  board.refillSystem->changeColorDropRate();
  announce();
}

void PredictionSystem::calcGameProgress() {
  if (!SetupMap::ACTIVE_RIG_SYSTEM || RigModel::isOff()) return;
  _matches.clearCounts();
  if (board.endingSystem->endingInitiated) return;
  movesProgress = movesShare(Context::gameModel().movesLeft());
  matchesLeft = _matches.estimate();
  matchesProgress = matchesShare(matchesLeft);
  board.refillSystem->changeColorDropRate();
  announce();
}

double PredictionSystem::movesShare(int moves) const {
  const GameModel& model = Context::gameModel();
  return double(moves) / (board.level().moves + model.additionalMoves() + model.extraMoves);
}

void PredictionSystem::changeHardSpots() {
  if (RigModel::rigMode() != RigModel::RIG_MODE_REGULAR) return;
  auto& weights = _matches.toughSpots;
  std::vector<Slot> spots;
  for (Slot slot : slotsOf(weights))
    if (weights.get(slot.row, slot.column)) spots.push_back(slot);
  auto weightOf = [&](Slot slot) { return weights.get(slot.row, slot.column)->now; };
  std::ranges::stable_sort(spots, std::greater(), weightOf);

  bool raised = false;
  for (int pass = 0; pass < raisingPasses; ++pass) {
    for (Slot slot : spots) {
      const GemPtr& gem = gemsMatrix.get(slot.row, slot.column);
      if (!gem || !canBeHarder(*gem)) continue;
      auto weight = *weights.get(slot.row, slot.column);
      weights.set(slot.row, slot.column, RequiredMatches::Weight{weight.now + 1, weight.original});
      raised = true;
      calcGameProgress();
      if (movesProgress - matchesProgress < TOUGH_SPOTS_CHANGES_DIFF) return;
    }
    if (!raised) return;
  }
}

// Only what the player has to reach for a goal, and can't get elsewhere.
bool PredictionSystem::canBeHarder(const Gem& gem) const {
  const LevelVO& level = board.level();
  const std::string& type = gem.type();
  auto wanted = [](std::string_view task) { return Context::gameModel().otherTaskStillActual(task); };
  if (gem.requiredMatchesAll() == 0) return false;
  if (type == Gem::NORMAL_TYPE || gem.isExplosive()) {
    bool ladybug = gem.downstate() == Gem::LADYBUG_OVER && wanted(TaskVO::COLLECT_LADYBUGS_TASK);
    return (ladybug && !level.ladybugRate) || board.refillSystem->getColorRate(gem.color) == 0;
  }
  if (type.starts_with("blocker"))
    return wanted(TaskVO::COLLECT_CRATES_TASK) && !level.crateRate && !level.crateRate2;
  if (type == Tortoise::TORTOISE_TYPE1 || type == Tortoise::TORTOISE_TYPE2)
    return wanted(TaskVO::COLLECT_TORTOISE_TASK) && !level.tortoiseRate && !board.hasTortoiseNests;
  if (type == Gem::SILVERC_TYPE) return wanted(TaskVO::COLLECT_COINS_TASK) && !level.silverRate;
  if (type == Gem::GOLDC_TYPE) return wanted(TaskVO::COLLECT_COINS_TASK) && !level.goldenRate;
  if (type == WaterBucket2::WATER_BUCKET_TYPE)
    return wanted(TaskVO::COLLECT_WATER_SPOTS) && !level.waterBucketRate;
  if (type.starts_with("mole")) return wanted(TaskVO::COLLECT_MOLES_TASK);
  if (type == Gem::BLUEBERRY_TYPE) return wanted(TaskVO::COLLECT_BLUEBERRIES_TASK) && !board.hasWBuckets;
  if (type.starts_with("cage")) return wanted(TaskVO::COLLECT_CAGES_TASK);
  return !type.starts_with("virus") && type != Toadstool::TOADSTOOL_TYPE;
}

void PredictionSystem::calcFuuProgress() {
  if (!SetupMap::ACTIVE_RIG_SYSTEM) return;
  _matches.clearCounts();
  matchesLeft = _matches.estimateTasks();
  _matches.originalWeights = true;
  _matches.clearCounts();
  movesProgressFuu = movesShare(Context::gameModel().movesLeft() + FUU_MOVES);
  matchesLeftFuu = _matches.estimate();
  matchesProgressFuu = matchesShare(matchesLeftFuu);
  _matches.originalWeights = false;
  const auto& user = Context::userModel().user();
  if (user && movesProgressFuu >= matchesProgressFuu) {
    ++user->closeAttempts[board.level().number - 1];
    board.levelVO->is_fuuu = 1;
  }
  announce();
}

std::array<int, 5> PredictionSystem::countGemsWithButterfly() const {
  std::array<int, 5> counts{};
  _matches.eachGem([&](const Gem& gem) {
    if (!gem.removed() && gem.downstate() == Gem::LADYBUG_OVER && gem.color >= 1 && gem.color <= 5)
      ++counts[size_t(gem.color) - 1];
  });
  return counts;
}

}  // namespace game
