#include "view/game/systems/HelpersSystem.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ArrayUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/UserModel.h"
#include "view/game/BoardConfig.h"
#include "view/game/FxLayer.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/HintSystem.h"
#include "view/game/systems/InputSystem.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/game/systems/RefillSystem.h"

using namespace platform;

namespace game {
namespace {

void sayUsed(std::string_view helper) {
  Context::dispatcher()->send(HelperEvent::HELPER_USED, {.helper = std::string(helper)});
}

void playLater(const char* sound, double delay, Owner& owner) {
  machine().tweens.after(delay, {owner, [sound] { Context::soundsManager().playSound(sound); }});
}

void tellLesson() {
  Context::dispatcher()->send(TutorialEvent::TRIGGER_TUTORIAL,
                              {.trigger = TutorialEvent::TUTORIAL_TRIGGER_DRAGON_FINISHED,
                               .triggerValue = Context::userModel().currentLevel});
}

bool canBeShuffled(const Gem& gem) {
  return gem.isMovable() && gem.isShuffled() && gem.type() != Gem::GOLDC_TYPE &&
         gem.type() != Gem::SILVERC_TYPE && gem.type() != Gem::BLUEBERRY_TYPE;
}

}  // namespace

void HelpersSystem::made() {
  BoardSystem::made();
  instance = this;
  Context::dispatcher()->on<&HelpersSystem::onUseHelper>(HelperEvent::USE_HELPER, *this);
  Context::dispatcher()->on<&HelpersSystem::onActivateHelper>(HelperEvent::ACTIVATE_HELPER, *this);
  if (!SetupMap::IS_PRODUCTION)
    Context::nativeStage().on<&HelpersSystem::onKeyDown>(KeyEvent::KEY_DOWN, *this);
}

void HelpersSystem::onDispose() {
  if (instance == this) instance = nullptr;
  if (_effect) _effect->dispose();
  if (_detonator) _detonator->dispose();
  if (_dragon) _dragon->dispose();
  _burnList.clear();
  BoardSystem::onDispose();
}

void HelpersSystem::onUseHelper(const HelperEvent& event) {
  if (event.helper == HelpersModel::SMASH) smashGem(event.helperGem);
  if (event.helper == HelpersModel::WAND) useWand(event.helperGem);
  if (event.helper == HelpersModel::DRAGON) flyDragon(event.dragonRow);
}

void HelpersSystem::onActivateHelper(const HelperEvent& event) {
  if (event.helper == HelpersModel::SHUFFLE) shuffle();
  if (event.helper == HelpersModel::DETONATE_ANIMALS) detonateAnimals();
  if (event.helper == HelpersModel::EXTRA_MOVES) {
    board.refillSystem->resetLastMoveGems();
    board.refillSystem->changeColorDropRate();
  }
  if (event.helper == HelpersModel::EXTRA_MOVES || event.helper == HelpersModel::MOVES_BONUS)
    board.predictionSystem->calcGameProgress();  // with all that was added
}

void HelpersSystem::onKeyDown(const KeyEvent& event) {
  if (!event.key.control || !event.key.shift) return;
  const InputSystem& input = *board.inputSystem;
  if (event.key.code == 'R' && !input.locked && !input.disabled && !board.engineRunning()) shuffle();
  if (event.key.code == 'E') board.hintSystem->hint(false);
}

void HelpersSystem::smashGem(const GemPtr& gem) {
  auto strike = [this, gem] {
    board.boardUtils->dispatchBoardEvent(BoardEvent::SMASH_GEM, {gem});
    sayUsed(HelpersModel::SMASH);
  };
  playEffect(HelpersModel::SMASH, "hammer", 0.5, gem, {*this, strike});
}

void HelpersSystem::useWand(const GemPtr& gem) {
  auto enchant = [this, gem] {
    board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {gem}});
    sayUsed(HelpersModel::WAND);
  };
  playEffect(HelpersModel::WAND, "wand", 0.1, gem, {*this, enchant});
}

void HelpersSystem::playEffect(std::string_view helper, const char* sound, double soundDelay,
                               const GemPtr& gem, Call<> onComplete) {
  _effect = Context::animationsManager().createArmature(std::string(helper) + "EffectAnim", "anima");
  if (!_effect || !_effect->hasAnimation(helper)) {
    _effect = nullptr;
    return onComplete();
  }
  auto display = FxLayer::get().add(_effect->display());
  Point at = FxLayer::get().fromStage(gem->pos());
  display->x = at.x, display->y = at.y;
  _effect->timeScale = 0.65;
  _effect->on(Armature::COMPLETE, {*this, [this, onComplete] {
                                     std::exchange(_effect, nullptr)->dispose();
                                     onComplete();
                                   }});
  _effect->play(helper, 1);
  playLater(sound, soundDelay, *this);
}

void HelpersSystem::flyDragon(int row) {
  _burnList.clear();
  for (int column = gemsMatrix.columns(row) - 1; column >= 0; --column)
    if (const GemPtr& gem = gemsMatrix.get(row, column)) _burnList.push_back(gem);
  board.boardEffects->slowingAnnounceDestruction(_burnList);
  Context::soundsManager().playSound("dragon");
  _dragon = board.boardEffects->flyDragonEffect(row, {*this, [this] { onDragonStep(); }});
}

// The row burns behind the dragon, one piece at a step.
void HelpersSystem::onDragonStep() {
  if (!dragonFlying()) return;
  double behind = _dragon->parent()->toStage({_dragon->x, _dragon->y}).x + 15;
  auto next = std::ranges::find_if(
      _burnList, [&](const GemPtr& gem) { return !gem->removed() && gem->pos().x > behind; });
  if (next == _burnList.end()) return;
  HitGems burnt{.gems = {*next}, .removedByDragon = true};
  _burnList.erase(next);
  board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, burnt);
  if (_burnList.empty()) machine().tweens.after(1, {*this, [] { tellLesson(); }});
}

void HelpersSystem::detonateAnimals() {
  if (std::exchange(_detonating, true)) return;  // one at a time
  Context::gameModel().canUseDetonateAnimals(false);
  board.startEngine();
  _detonator = FullScreenClip::play("DetonatorUsing");
  if (!_detonator) return explodeAnimals();
  Context::soundsManager().playSound("detonate");
  _detonator->clip->on(TimelineClip::COMPLETE,
                       {*this, [this] {
                          _detonator->dispose();
                          machine().tweens.after(0.5, {*this, [this] { explodeAnimals(); }});
                        }});
}

// Not while obstacles or a shuffle carry pieces: others would fall into their slots.
void HelpersSystem::explodeAnimals() {
  if (board.state.someObstaclesIsMoving() || board.state.boardShuffling) {
    machine().tweens.after(0.1, {*this, [this] { explodeAnimals(); }});
    return;
  }
  _detonator = nullptr;
  _detonating = false;
  if (board.boardUtils->checkDAUsability()) Context::helpersModel().spend(HelpersModel::DETONATE_ANIMALS);
  board.boardUtils->dispatchBoardEvent(BoardEvent::EXPLODE_ALL_BOOSTERS);
  sayUsed(HelpersModel::DETONATE_ANIMALS);
}

bool HelpersSystem::checkReshuffle(bool considerAimGem) {
  if (board.hintSystem->hint(true, considerAimGem)) return false;
  auto helper = Context::helpersModel().getHelper(HelpersModel::SHUFFLE);
  if (helper && helper->cost > 0) {
    Context::dispatcher()->send(OpenAlertEvent::NO_POSSIBLE_MOVES_ALERT);
    return true;
  }
  board.inputSystem->locked = board.state.boardShuffling = true;
  board.boardEffects->announce(Context::langManager().getLang("alert_noPossibleMoves_title"));
  machine().tweens.after(BoardConfig::CHECK_NO_MOVES_DELAY,
                         {*this, [this] {
                            if (!Context::helpersModel().useHelper(HelpersModel::SHUFFLE)) shuffle();
                          }});
  return true;
}

void HelpersSystem::shuffle() {
  board.inputSystem->locked = board.state.boardShuffling = true;
  std::vector<Slot> places;
  std::vector<GemPtr> gems;
  for (Slot at : slotsOf(levelData)) {
    const GemPtr& gem = gemsMatrix.get(at.row, at.column);
    if (!levelData.get(at.row, at.column).exists() || !gem || !canBeShuffled(*gem)) continue;
    places.push_back(at);
    gems.push_back(gem);
  }
  gems = core::ArrayUtil::shuffle(std::move(gems));
  for (auto [row, column] : places) {
    GemPtr gem = std::move(gems.back());
    gems.pop_back();
    bool moves = gem->moveTo(
        row, column, {*this, [this](const GemPtr& gem) { board.boardUtils->gemMovementComplete(gem); }});
    if (!moves) continue;
    gemsMatrix.set(row, column, nullptr);
    board.reservedMatrix.set(row, column, gem);  // nothing falls there, whatever sets the board in motion
  }
  machine().tweens.after(12 * BoardConfig::GEM_MOVE_TIME, {*this, [this] { shuffleComplete(); }});
}

void HelpersSystem::shuffleComplete() {
  board.state.boardShuffling = false;
  board.predictionSystem->calcGameProgress();
  board.boardUtils->dispatchBoardEvent(BoardEvent::START_ENGINE);
}

}  // namespace game
