#include "view/bars/IBoostersBar.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/utils/ArrayUtil.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "view/bars/Petal.h"
#include "view/game/elements/MagicBall.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"

using namespace platform;

namespace game {
namespace {

struct Place {
  int unlockLevel, slot;       // slots from the left
  Point petalWeb, petalPhone;  // where petals fly to, seen from the middle of its upper edge
};
constexpr std::array<Place, 6> places{{{},
                                       {8, 1, {10, -35}, {-20, -50}},
                                       {27, 3, {2, -36}, {-30, -50}},
                                       {18, 2, {0, -25}, {-5, -33}},
                                       {2, 0, {-3, -30}, {-5, -45}},
                                       {36, 4, {2, -33}, {-5, -45}}}};

}  // namespace

std::string_view IBoostersBar::getBoosterTypeByColor(int color) {
  if (!Gem::isStandardColor(color)) return Gem::NORMAL_TYPE;
  return color == 4 ? Gem::ROW_BOMB_TYPE : color == 1 ? Gem::COLUMN_BOMB_TYPE : Gem::WRAPPED_BOMB_TYPE;
}

void IBoostersBar::made() {
  Container::made();
  inst = this;
  for (int color = 1; color < int(boosters.size()); ++color) {
    const Place& place = places[size_t(color)];
    int limit = _boosterLimits[size_t(color)];
    if (limit == 0) limit = GameModel::SCORING["IB_" + std::to_string(color)].whole();
    bool enabled = limit > 0 && (SetupMap::ALL_ANIMALS || _levelNum == place.unlockLevel ||
                                 Context::userModel().getLevelStars(place.unlockLevel) > 0);
    auto booster = add(make<IBoosterView>(color, limit, enabled, place.unlockLevel));
    booster->x = Context::isMobile() ? place.slot * 125 - 20 : place.slot * 90 + 20;
    boosters[size_t(color)] = booster;
  }
  Context::tutorialsModel().registerOrigin("animalBar", *this);

  Dispatcher& root = *Context::dispatcher();
  root.on<&IBoostersBar::onGeneratePetal>(IBoosterEvent::GENERATE_PETAL, *this);
  for (const auto& match :
       {IBoosterEvent::MATCH_3, IBoosterEvent::MATCH_4, IBoosterEvent::MATCH_5, IBoosterEvent::MATCH_TL})
    root.on<&IBoostersBar::onMatch>(match, *this);
  root.on<&IBoostersBar::onGameStarted>(GameEvent::GAME_STARTED, *this);
  root.on<&IBoostersBar::onEndGame>(GameEvent::END_GAME, *this);
  root.on<&IBoostersBar::onBoardStable>(GameEvent::BOARD_STABLE, *this);
}

void IBoostersBar::onDispose() {
  if (inst == this) inst = nullptr;
  _postponedActions.clear();
  gemsForAiming = {};
  Container::onDispose();
}

void IBoostersBar::onGameStarted() {
  _isGameStarted = true;
  for (const auto& booster : boosters)
    if (booster) booster->enableSounds = true;
  enableIdleSound();
}

void IBoostersBar::onEndGame() {
  _isGameStarted = false;
  for (const auto& booster : boosters)
    if (booster) booster->enableSounds = false;
}

// One of them is heard, every half a minute another one.
void IBoostersBar::enableIdleSound() {
  if (!_isGameStarted) return;
  std::vector<IBoosterView*> enabled;
  for (const auto& booster : boosters)
    if (booster && booster->enabled) enabled.push_back(booster.get());
  if (enabled.empty()) return;
  core::ArrayUtil::getRandomElement(enabled)->enableIdleSound = true;
  machine().tweens.after(30, {*this, [this] { enableIdleSound(); }});
}

IBoosterView* IBoostersBar::charging(int color) const {
  IBoosterView* booster = getBooster(color);
  bool ending = EndingSystem::inst && EndingSystem::inst->endingInitiated;
  return _isGameStarted && !ending && booster && booster->enabled ? booster : nullptr;
}

void IBoostersBar::onGeneratePetal(const IBoosterEvent& event) {
  if (!event.gem->generatePetal || !event.gem->state().empty()) return;
  IBoosterView* booster = charging(event.color);
  if (!booster) return;
  if (booster->realCounter + 1 == booster->limit()) gemsForAiming[size_t(event.color)] = {event.gem};
  flyChargeParticles(*booster, *event.gem);
}

void IBoostersBar::onMatch(const IBoosterEvent& event, const Signal& signal) {
  // The petals that its pieces have sent already, those of the match itself, and its middle piece.
  struct Award {
    int sent, coming;
    size_t middle;
  };
  const Award award = signal.type == IBoosterEvent::MATCH_3.name   ? Award{0, 1, 1}
                      : signal.type == IBoosterEvent::MATCH_4.name ? Award{4, 0, 1}
                      : signal.type == IBoosterEvent::MATCH_5.name ? Award{5, 5, 2}
                                                                   : Award{5, 2, 2};
  const auto& gems = event.gems;
  IBoosterView* booster = event.userTriggered ? charging(event.color) : nullptr;
  if (!booster || gems.size() <= award.middle) return;

  int before = booster->realCounter - award.sent, after = booster->realCounter + award.coming;
  if (before < booster->limit() && booster->limit() <= after)
    gemsForAiming[size_t(event.color)] = {placeOfThrow(event, award.sent > 0 ? gems[award.middle] : nullptr)};

  if (award.coming == 1) return flyChargeParticles(*booster, *gems[award.middle]);
  if (award.coming == 0) return;
  auto senders = award.coming == 2 ? std::vector{gems.front(), gems.back()} : gems;
  machine().tweens.after(0.2, {*this, [this, booster, senders] {
                                 for (const GemPtr& gem : senders) flyChargeParticles(*booster, *gem);
                               }});
}

// The piece that the player moved, if it goes; else the first that does. `check`, when given, has to go, too.
GemPtr IBoostersBar::placeOfThrow(const IBoosterEvent& event, const GemPtr& check) {
  const GemPtr& moved = event.matchedGem;
  if (moved && !std::dynamic_pointer_cast<MagicBall>(moved) && (!check || check->removed())) return moved;
  auto removed = std::ranges::find_if(event.gems, [](const GemPtr& gem) { return gem->removed(); });
  if (removed != event.gems.end()) return *removed;
  return moved ? moved : check ? check : event.gems[1];
}

void IBoostersBar::flyChargeParticles(IBoosterView& booster, const Gem& from) {
  ++booster.flyingPetals;
  if (++booster.realCounter >= booster.limit()) booster.precharged = true;
  double time = Petal::anyTime();
  Petal::fly(*this, booster.color, fromStage(from.pos()), petalTarget(booster), time);
  double there = Petal::GROWS + time;
  Tweens& tweens = machine().tweens;
  tweens.after(there, {booster, [&booster] { booster.showChargeFromSoul(); }});
  tweens.after(there + Petal::SWELLS + Petal::VANISHES,
               {*this, [this, &booster] { onPetalLanded(booster); }});
}

Point IBoostersBar::petalTarget(const IBoosterView& booster) const {
  const Place& place = places[size_t(booster.color)];
  return Point{booster.middle(), booster.y} + (Context::isMobile() ? place.petalPhone : place.petalWeb);
}

void IBoostersBar::onPetalLanded(IBoosterView& booster) {
  --booster.flyingPetals;
  if (!charging(booster.color)) return;
  if (booster.counter() + 1 >= booster.limit() && !booster.charged) {
    booster.charged = true;
    _postponedActions.push_back(&booster);
    ++_flyingBoostersCounter;
    booster.showTransformToBomb();
  }
  booster.counter(booster.counter() + 1);
  if (_throwsWait) executePostponedActions();
}

void IBoostersBar::executePostponedActions() {
  _throwsWait =
      std::ranges::any_of(boosters, [](const auto& booster) { return booster && booster->flyingPetals > 0; });
  if (_throwsWait) return;
  for (IBoosterView* booster : std::exchange(_postponedActions, {})) booster->throwBomb();
}

void IBoostersBar::flyingBoostersCounter(int value) {
  bool last = _flyingBoostersCounter > 0 && value <= 0;
  _flyingBoostersCounter = std::max(value, 0);
  BoardUtils* utils = BoardUtils::instance;
  if (!last || !utils) return;
  Context::gameModel().canUseDetonateAnimals(utils->checkDAUsability());
  utils->getBoard().state.obstaclesHasLaunched = true;  // they had their turn in this move
  utils->dispatchBoardEvent(BoardEvent::START_ENGINE);
}

void IBoostersBar::forceChargeAnimal(int color, int value) {
  IBoosterView* booster = getBooster(color);
  if (!booster) return;
  booster->counter(value);
  booster->countPetals();
}

}  // namespace game
