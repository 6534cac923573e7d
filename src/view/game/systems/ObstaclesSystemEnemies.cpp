// The enemies that go for pieces in their turn: pigs, bosses, minions, dolls.
#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/MathUtil.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "view/game/BoardConfig.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/Minion.h"
#include "view/game/elements/Pig.h"
#include "view/game/elements/VDoll.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/ObstaclesSystem.h"
#include "view/game/systems/PredictionSystem.h"

using namespace platform;
using core::ArrayUtil;

namespace game {
namespace {

bool isLineOrWrapped(const Gem& gem) { return gem.isExplosive() && gem.type() != Gem::COLOR_BOMB_TYPE; }

std::vector<int> goalColors(const Board& board) {
  std::vector<int> colors;
  for (const auto& task : Context::gameModel().tasks()) {
    if (task->taskType == TaskVO::COLLECT_ALL_ITEMS_TASK) return board.level().colors;
    if (task->taskType == TaskVO::COLLECT_ITEMS_TASK) colors.push_back(task->target);
  }
  return colors;
}

}  // namespace

GemPtr ObstaclesSystem::lessonTarget(std::string_view lesson, Slot slot, bool& done) const {
  if (done || tutorialStarted != lesson) return nullptr;
  done = true;
  const GemPtr& gem = gemsMatrix.get(slot.row, slot.column);
  return gem && gem->isMovable() ? gem : nullptr;
}

// Pigs.

void ObstaclesSystem::revertPigsState() {
  for (const auto& pig : all<Pig>()) {
    if (std::exchange(pig->justStunned, false)) continue;
    pig->stunCounter = std::max(pig->stunCounter - 1, 0);
    // In the last turn that it sits out, the pig looks awake.
    if (pig->stunCounter <= 1 && pig->type() == Pig::PIG_STUN_TYPE) pig->type(Pig::PIG_TYPE2);
  }
}

bool ObstaclesSystem::movePigs() {
  std::vector<int> colors = goalColors(board);
  auto wanted = [&](const Gem& gem) {
    return gem.state().empty() && ArrayUtil::arrayContainsValue(colors, gem.color);
  };
  Gems plain = allThat([&](const Gem& gem) { return gem.type() == Gem::NORMAL_TYPE && wanted(gem); });
  Gems special = allThat([&](const Gem& gem) { return isLineOrWrapped(gem) && wanted(gem); });
  if (plain.empty() && special.empty()) return false;

  auto pigs = all<Pig>();
  std::erase_if(pigs, [](const auto& pig) { return pig->stunCounter > 0; });
  bool likesSpecial = special.size() >= pigs.size() && core::MathUtil::flipCoin(0.7);
  Gems candidates = ArrayUtil::shuffle(likesSpecial ? special : plain);
  if (GemPtr gem = lessonTarget("level21_1_pig", {4, 1}, _hasPigMovedForTutor)) candidates = {gem};

  size_t eaten = 0;
  for (const auto& pig : pigs) {
    if (std::exchange(pig->dontMoveAtFirst, false) || eaten == candidates.size()) continue;
    const GemPtr& gem = candidates[eaten++];
    pig->playHideAnimation();
    board.replace(*gem, make<Pig>(&board, gem->row, gem->column, Pig::PIG_TYPE, false,
                                  Pig::Eaten{gem->type(), gem->color}));
  }
  return eaten > 0;
}

// Bosses.

void ObstaclesSystem::bossesThrow() {
  Gems targets = board.boardUtils->getBoostersCandidates();
  Call<const GemPtr&> landed{*this, [this] { board.predictionSystem->calcGameProgress(); }};
  for (const auto& boss : all<Boss>()) {
    if (targets.empty()) return;
    // A boss may throw nothing; the next one leaves his target out all the same.
    boss->bossThrow(ArrayUtil::getRandomElement(targets, true), landed);
  }
}

// An enemy flies to that piece, which waits: it neither falls nor matches. A blast may still take it.
void ObstaclesSystem::reserve(const GemPtr& gem) {
  gem->pawned = true;
  board.state.actionStarted();
}

bool ObstaclesSystem::mustWait(const Gem& arrived) const {
  const GemPtr& there = gemsMatrix.get(arrived.row, arrived.column);
  return board.reservedMatrix.get(arrived.row, arrived.column) || (there && there->removed());
}

GemPtr ObstaclesSystem::release(const Gem& arrived) {
  GemPtr gem = gemsMatrix.get(arrived.row, arrived.column);
  if (gem) gem->pawned = false;
  return gem;
}

GemPtr ObstaclesSystem::getMovementDestination(Gems candidates, double intelligence) const {
  std::erase_if(candidates, [](const GemPtr& gem) {
    bool edible = gem->type() == Gem::NORMAL_TYPE || gem->isExplosive();
    return !edible || !gem->state().empty() || gem->removed() || gem->pawned;
  });
  if (intelligence != 0 && core::MathUtil::flipCoin(intelligence / 100)) {
    auto first = [&](auto fits) {
      auto found = std::ranges::find_if(candidates, [&](const GemPtr& gem) { return fits(gem->type()); });
      return found == candidates.end() ? nullptr : *found;
    };
    if (GemPtr gem = first([](const auto& type) { return type == Gem::COLOR_BOMB_TYPE; })) return gem;
    if (GemPtr gem = first([](const auto& type) { return type == Gem::WRAPPED_BOMB_TYPE; })) return gem;
    if (GemPtr gem = first([](const auto& type) { return type != Gem::NORMAL_TYPE; })) return gem;
  }
  return ArrayUtil::getRandomElement(candidates);
}

// Minions.

void ObstaclesSystem::moveMinions() {
  auto minions = all<Minion>();
  if (minions.empty()) board.hasMinions = false;
  for (const auto& minion : minions) {
    if (minion->type() == Minion::MINION_TYPE) {
      GemPtr destination =
          getMovementDestination(allThat([](const Gem&) { return true; }), minion->intelligence);
      if (!destination) continue;
      minion->prevPos = Slot{minion->row, minion->column};
      fly(minion, destination);
    } else if (minion->canThrow()) {
      Gems targets = board.boardUtils->getGemsForEating();
      for (int i = 0; i < minion->minionsThrown && !targets.empty(); ++i)
        fly(make<Minion>(&board, minion->row, minion->column, Minion::MINION_TYPE, 0,
                         board.level().minionIntelligence),
            ArrayUtil::getRandomElement(targets, true));
    }
  }
}

void ObstaclesSystem::fly(const std::shared_ptr<Minion>& minion, const GemPtr& destination) {
  reserve(destination);
  minion->moveTo(destination->row, destination->column,
                 {*this, [this](const GemPtr& gem) { onMinionMoveComplete(gem); }},
                 BoardConfig::MINION_MOVE_TIME, 0.15, ease::cubicInOut);
}

void ObstaclesSystem::onMinionMoveComplete(const GemPtr& minion) {
  std::static_pointer_cast<Minion>(minion)->sting(
      {*this, [this](const std::shared_ptr<Minion>& minion) { onStingComplete(minion); }});
}

void ObstaclesSystem::onStingComplete(const std::shared_ptr<Minion>& minion) {
  if (mustWait(*minion)) {
    machine().tweens.after(0.1, {*this, [this, minion] { onStingComplete(minion); }});
    return;
  }
  if (GemPtr stung = release(*minion)) {
    stung->clearContainer();
    stung->removeOnStingFX();
  }
  board.boardUtils->gemMovementComplete(minion);
  minion->land();
  board.state.actionEnded();
  if (auto from = std::exchange(minion->prevPos, {})) gemsMatrix.set(from->row, from->column, nullptr);
}

// Dolls.

void ObstaclesSystem::moveVDolls() {
  auto dolls = all<VDoll>();
  if (dolls.empty() && allThat([](const Gem& gem) { return gem.state() == Gem::SACK_STATE; }).empty())
    board.hasVDoll = false;
  for (const auto& doll : dolls) {
    if (!doll->canMove()) continue;
    if (GemPtr destination =
            getMovementDestination(board.boardUtils->getNeighbors(*doll), doll->intelligence))
      hop(doll, destination);
  }
}

void ObstaclesSystem::hop(const std::shared_ptr<VDoll>& doll, const GemPtr& destination) {
  if (doll->originalGem && doll->originalGem->removed()) doll->originalGem = nullptr;  // a late blast
  gemsMatrix.set(doll->row, doll->column, doll->originalGem);
  doll->prevGem = std::exchange(doll->originalGem, destination);
  if (const GemPtr& left = doll->prevGem) {
    left->row = doll->row, left->column = doll->column;  // a spinner may have carried both away
    left->centerGem();
    board.add(left);
    left->state(Gem::SACK_STATE2);
    Context::soundsManager().playSound("voodooBags");
  }
  reserve(destination);
  doll->moveTo(destination->row, destination->column,
               {*this, [this](const GemPtr& gem) { onVDollMoveComplete(gem); }}, BoardConfig::VDOLL_MOVE_TIME,
               0.35);
}

void ObstaclesSystem::onVDollMoveComplete(const GemPtr& landed) {
  if (mustWait(*landed)) {
    machine().tweens.after(0.1, {*this, [this, landed] { onVDollMoveComplete(landed); }});
    return;
  }
  auto& doll = static_cast<VDoll&>(*landed);
  if (doll.prevGem) doll.prevGem->stateOnly(Gem::SACK_STATE);
  doll.originalGem = release(doll);
  if (doll.originalGem) doll.originalGem->removeFromParent();
  board.boardUtils->gemMovementComplete(landed);
  board.state.actionEnded();
}

}  // namespace game
