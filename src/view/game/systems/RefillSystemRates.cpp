// The shares of the colours among new pieces, and what the animals throw.
#include <algorithm>
#include <cmath>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/utils/ArrayUtil.h"
#include "events/GameEvent.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "model/TutorialsModel.h"
#include "platform/base/Dispatcher.h"
#include "platform/display/Image.h"
#include "util/WideStage.h"
#include "view/game/AnimalCharges.h"
#include "view/game/elements/AimGem.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/game/systems/RefillSystem.h"

using namespace platform;
using core::ArrayUtil;

namespace game {

namespace {

bool needed(int color) { return Context::gameModel().taskStillActual(color); }

}  // namespace

bool RefillSystem::ending() const { return board.endingSystem && board.endingSystem->endingInitiated; }

// The bag. Drawn without replacement, each colour comes as often as its share says.
int RefillSystem::takeNextColor() {
  if (_colorsByRate.empty()) generateColorsByRate();
  return ArrayUtil::getRandomElement(_colorsByRate, true);
}

void RefillSystem::generateColorsByRate() {
  _colorsByRate.clear();
  for (size_t i = 0; i < _colorRates.size(); ++i)
    _colorsByRate.insert(_colorsByRate.end(), size_t(_colorRates[i]), int(i) + 1);
}

void RefillSystem::createEvenRates() {
  int colors = ending() ? 5 : std::max(int(board.level().colors.size()), 1);
  _normalRate = 100 / colors;
  _colorRates.assign(size_t(colors), _normalRate);
  generateColorsByRate();
  Context::dispatcher()->send(GameEvent::CHANGED_DROP_RATES);
}

int RefillSystem::getColorRate(int color) const {
  return color > 0 && color <= int(_colorRates.size()) ? _colorRates[size_t(color - 1)] : 0;
}

bool RefillSystem::isRateChangedForColor(int color) const {
  return color && (color == _changedRate1.color || color == _changedRate2.color);
}

void RefillSystem::resetColorDropRates() {
  currentRigLevel = 0;
  currentRigPercent = numberToText(board.level().rigKick);
  if (!_changedRate1.color && !_changedRate2.color) return;
  _changedRate1 = _changedRate2 = {};
  createEvenRates();
}

void RefillSystem::onRigModeChanged() {
  changeColorDropRate();
  Context::dispatcher()->send(GameEvent::UPDATE_GAME_PROGRESS);
}

// How many points the player has to be behind for a level from 1 to 6.
double RefillSystem::rigThreshold(int rigLevel) const {
  return board.level().rigKick + (rigLevel - 1) * board.level().rigLevelIncrease;
}

// The further the player is behind, the rarer one or two colours become that no goal needs. The others then
// match more often.
void RefillSystem::changeColorDropRate() {
  if (!board.predictionSystem) return;
  if (ending()) {
    resetColorDropRates();
    if (_colorRates.size() < 5) createEvenRates();
    return;
  }
  if (!SetupMap::ACTIVE_RIG_SYSTEM || RigModel::isOff()) return;
  const PredictionSystem& progress = *board.predictionSystem;
  bool easy = RigModel::isEasy();
  if (!easy && progress.movesProgress > 1 - PredictionSystem::startRigAfterMovesPercent / 100) return;

  double matchesLeft = std::isnan(progress.matchesProgress) ? 0 : progress.matchesProgress;  // none of none
  double gap = 100 * (matchesLeft - progress.movesProgress);
  int rigLevel = 3;
  bool changed = false;
  std::vector<int> candidates;
  if (easy) {
    rigLevel = gap < -5 ? 3 : gap < 5 ? 4 : 6;
    currentRigPercent = gap < -5 ? "+100...+5" : gap < 5 ? "+5...-5" : "5";
    changed = switchEasyColor(candidates);
  } else if (Context::gameModel().extraMovesHelper > 0) {
    if (currentRigLevel == 0) createEvenRates();
  } else {
    if (gap < rigThreshold(1)) return resetColorDropRates();
    for (rigLevel = 6; rigLevel > 1 && gap < rigThreshold(rigLevel);) --rigLevel;
  }

  if (releaseNeededColors(candidates)) changed = true;
  if (!changed && rigLevel == currentRigLevel) return;
  currentRigLevel = rigLevel;
  if (!easy) currentRigPercent = numberToText(rigThreshold(rigLevel));
  steerColors(rigLevel, candidates);
}

// The colours that may become rare are added to the candidates. True when a rare one was asked for again.
bool RefillSystem::releaseNeededColors(std::vector<int>& candidates) {
  bool released = false;
  for (int color : board.level().colors) {
    bool steered = getColorRate(color) != _normalRate;
    if (!needed(color)) {
      if (!steered) candidates.push_back(color);
    } else if (steered) {
      released = true;
      if (color == _changedRate1.color)
        release(_changedRate1);
      else if (color == _changedRate2.color)
        release(_changedRate2);
    }
  }
  return released;
}

void RefillSystem::steerColors(int rigLevel, std::vector<int>& candidates) {
  if (rigLevel < 4) {
    steer(_changedRate1, rigLevel, candidates);
    release(_changedRate2);
  } else {
    steer(_changedRate1, easyThreeColors() && rigLevel == 6 ? 2 : 3, candidates);
    steer(_changedRate2, rigLevel, candidates);
  }
  rebalanceRates();
  generateColorsByRate();
  Context::dispatcher()->send(GameEvent::CHANGED_DROP_RATES);
}

bool RefillSystem::easyThreeColors() const { return RigModel::isEasy() && board.level().colors.size() == 3; }

int RefillSystem::steeredRate(int rigLevel) const {
  static constexpr int normal[] = {0, 10, 5, 1, 10, 5, 1}, threeColors[] = {0, 10, 1, 10, 10, 10, 10};
  return (easyThreeColors() ? threeColors : normal)[rigLevel];
}

// Keeps the colour that it has, else takes one of the candidates.
void RefillSystem::steer(ChangedRate& rate, int rigLevel, std::vector<int>& candidates) {
  if (!rate.color) rate.color = ArrayUtil::getRandomElement(candidates, true);
  if (!rate.color) return;
  rate.rigLevel = rigLevel;
  rateOf(rate.color) = steeredRate(rigLevel);
}

void RefillSystem::release(ChangedRate& rate) {
  if (rate.color) rateOf(rate.color) = _normalRate;
  rate = {};
}

// What the steered colours leave is shared by the others.
void RefillSystem::rebalanceRates() {
  int left = 100, others = 0;
  for (int rate : _colorRates) rate == _normalRate ? ++others : left -= rate;
  if (!others) return;
  std::ranges::replace(_colorRates, _normalRate, left / others);
  _normalRate = left / others;
}

// Once a level, when most moves are gone: another colour becomes the rare one, at best one with ladybugs.
bool RefillSystem::switchEasyColor(std::vector<int>& candidates) {
  if (_easyModeColorSwitched || board.predictionSystem->movesProgress > 0.4 || !_changedRate1.color)
    return false;
  _easyModeColorSwitched = true;
  auto free = [this](int color) { return !isRateChangedForColor(color) && !needed(color); };
  auto ladybugs = board.predictionSystem->countGemsWithButterfly();
  int found = 0;
  for (int color = 1; color <= int(std::min(ladybugs.size(), _colorRates.size())) && !found; ++color)
    if (ladybugs[size_t(color - 1)] > 0 && free(color)) found = color;
  if (!found) {
    for (int color : board.level().colors)
      if (free(color) && getColorRate(color) == _normalRate) candidates.push_back(color);
    found = ArrayUtil::getRandomElement(candidates);
  }
  if (found) {
    rateOf(_changedRate1.color) = _normalRate;
    _changedRate1.color = found;
    rateOf(found) = steeredRate(_changedRate1.rigLevel);
  }
  return true;
}

// An animal has thrown a special piece: it flies to the aim piece of its colour and takes its place.
void RefillSystem::placeRandomBooster(const IBoosterEvent& event) {
  std::shared_ptr<AimGem> aim;
  for (auto [row, column] : slotsOf(gemsMatrix)) {
    auto here = std::dynamic_pointer_cast<AimGem>(gemsMatrix.get(row, column));
    if (!aim && here && here->aimColor == event.color) aim = here;
  }
  if (!aim) return board.animalCharges->landed();

  Point from = board.parent()->parent()->matrixTo(&board)(event.pos), slot = Gem::GEM_SLOT_SIZE;
  Point target{(aim->column + 0.5) * slot.x, (aim->row + 0.5) * slot.y};
  std::string texture = "gems/" + std::string(event.action) + std::to_string(aim->aimColor);
  auto image = board.add(make<Image>(board.boardUtils->getCTexture(texture)));  // moves with the board
  image->pivotX = image->width() / 2, image->pivotY = image->height() / 2;
  image->x = from.x, image->y = from.y;
  image->scaleX = image->scaleY = 0.6;

  constexpr double time = 0.6;
  Tweens& tweens = machine().tweens;
  auto scaleTo = [&](double scale, double delay) {
    tweens.to(*image, time / 2, {{&image->scaleX, scale}, {&image->scaleY, scale}},
              {.delay = delay, .ease = ease::linear});
  };
  scaleTo(1.2, 0);
  scaleTo(1, time / 2);
  Call<> landed{*this, [this, aim, type = event.action] {
                  if (!aim->removed()) placeBooster(*aim, type);
                  board.animalCharges->landed();
                  TutorialsModel::tell(TutorialEvent::TUTORIAL_TRIGGER_ITEM_PLACED, board.level().number);
                }};
  Node* picture = image.get();
  // Past no other animal: up from their row, sideways from their column.
  Point turn = WideStage::is() ? Point{target.x, from.y} : Point{from.x, target.y};
  tweens.along(*image, time, {&image->x, &image->y, {turn, target}}, {},
               {.ease = ease::linear, .done = {*image, [picture, landed] {
                                                 picture->dispose();
                                                 landed();
                                               }}});
}

void RefillSystem::placeBooster(AimGem& aim, std::string_view type) {
  auto gem = make<Gem>(aim.aimColor, &board, aim.row, aim.column, type);
  gem->downstate(aim.downstate());
  if (aim.forceExplode)
    board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {gem}, .userTriggered = true},
                                         0.1);
  board.replace(aim, gem);
}

}  // namespace game
