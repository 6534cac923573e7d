#include "view/game/AnimalCharges.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "events/GameEvent.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "view/game/elements/AimGem.h"
#include "view/game/elements/MagicBall.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/manager/Petal.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/game/systems/RefillSystem.h"

using namespace platform;

namespace game {
namespace {

constexpr std::array unlockLevels{0, 8, 27, 18, 2, 36};  // by colour
constexpr double THROW_TIME = 0.5;                       // when no animal is seen to throw

void tell(const IBoosterEvent::Type& what, const IBoosterEvent& event) {
  Context::dispatcher()->send(what, event);
}

}  // namespace

void AnimalCharge::countPetals() {
  realCounter = counter + flyingPetals;
  precharged = flyingPetals > 0 && realCounter >= limit;
}

std::string_view AnimalCharges::getBoosterTypeByColor(int color) {
  return Gem::isStandardColor(color) ? Gem::specialOf(color) : Gem::NORMAL_TYPE;
}

void AnimalCharges::made() {
  BoardSystem::made();
  const LevelVO& level = board.level();
  for (int color = 1; color < int(animals.size()); ++color) {
    AnimalCharge& animal = animals[size_t(color)];
    int own = level.ibs[size_t(color)];
    animal.color = color;
    animal.unlockLevel = unlockLevels[size_t(color)];
    animal.limit = animal.commonLimit = own ? own : GameModel::SCORING["IB_" + std::to_string(color)].whole();
    animal.enabled = animal.limit > 0 && (SetupMap::ALL_ANIMALS || level.number == animal.unlockLevel ||
                                          Context::userModel().getLevelStars(animal.unlockLevel) > 0);
  }
  Dispatcher& root = *Context::dispatcher();
  root.on<&AnimalCharges::onGeneratePetal>(IBoosterEvent::GENERATE_PETAL, *this);
  for (const auto& match :
       {IBoosterEvent::MATCH_3, IBoosterEvent::MATCH_4, IBoosterEvent::MATCH_5, IBoosterEvent::MATCH_TL})
    root.on<&AnimalCharges::onMatch>(match, *this);
  root.on(GameEvent::BOARD_STABLE, {*this, [this] { _gemsForAiming = {}; }});
}

AnimalCharge* AnimalCharges::charging(int color) {
  bool isAnimal = color > 0 && color < int(animals.size()) && animals[size_t(color)].enabled;
  return isAnimal && board.playing && !board.endingSystem->endingInitiated ? &animals[size_t(color)]
                                                                           : nullptr;
}

void AnimalCharges::onGeneratePetal(const IBoosterEvent& event) {
  if (!event.gem->generatePetal || !event.gem->state().empty()) return;
  AnimalCharge* animal = charging(event.color);
  if (!animal) return;
  if (animal->realCounter + 1 == animal->limit) _gemsForAiming[size_t(event.color)] = event.gem;
  sendPetal(*animal, *event.gem);
}

void AnimalCharges::onMatch(const IBoosterEvent& event, const Signal& signal) {
  // Petals that the match's pieces have sent already, petals that the match adds, and its middle piece.
  struct Award {
    int sent, coming;
    size_t middle;
  };
  const Award award = signal.type == IBoosterEvent::MATCH_3.name   ? Award{0, 1, 1}
                      : signal.type == IBoosterEvent::MATCH_4.name ? Award{4, 0, 1}
                      : signal.type == IBoosterEvent::MATCH_5.name ? Award{5, 5, 2}
                                                                   : Award{5, 2, 2};
  const auto& gems = event.gems;
  AnimalCharge* animal = event.userTriggered ? charging(event.color) : nullptr;
  if (!animal || gems.size() <= award.middle) return;

  int before = animal->realCounter - award.sent, after = animal->realCounter + award.coming;
  if (before < animal->limit && animal->limit <= after)
    _gemsForAiming[size_t(event.color)] = placeOfThrow(event, award.sent > 0 ? gems[award.middle] : nullptr);

  if (award.coming == 1) return sendPetal(*animal, *gems[award.middle]);
  if (award.coming == 0) return;
  auto senders = award.coming == 2 ? std::vector{gems.front(), gems.back()} : gems;
  machine().tweens.after(0.2, {*this, [this, animal, senders] {
                                 for (const GemPtr& gem : senders) sendPetal(*animal, *gem);
                               }});
}

// The piece that the player moved, if it and the match's middle piece `check` go; else the first one that
// goes.
GemPtr AnimalCharges::placeOfThrow(const IBoosterEvent& event, const GemPtr& check) {
  const GemPtr& moved = event.matchedGem;
  if (moved && !std::dynamic_pointer_cast<MagicBall>(moved) && (!check || check->removed())) return moved;
  auto removed = std::ranges::find_if(event.gems, [](const GemPtr& gem) { return gem->removed(); });
  if (removed != event.gems.end()) return *removed;
  return moved ? moved : check ? check : event.gems[1];
}

// A petal counts when its flight would be over, whether or not a view shows it.
void AnimalCharges::sendPetal(AnimalCharge& animal, const Gem& from) {
  ++animal.flyingPetals;
  if (++animal.realCounter >= animal.limit) animal.precharged = true;
  double time = Petal::anyTime();
  tell(IBoosterEvent::PETAL_SENT, {.color = animal.color, .pos = from.pos(), .seconds = time});
  machine().tweens.after(Petal::GROWS + time + Petal::SWELLS + Petal::VANISHES,
                         {*this, [this, &animal] { onPetalLanded(animal); }});
}

void AnimalCharges::onPetalLanded(AnimalCharge& animal) {
  --animal.flyingPetals;
  if (!charging(animal.color)) return;
  if (animal.counter + 1 >= animal.limit && !animal.charged) {
    animal.charged = true;
    _ready.push_back(&animal);
    ++_flyingBooster;
    tell(IBoosterEvent::CHARGED, {.color = animal.color});
  }
  if (++animal.counter > animal.limit) animal.counter -= animal.limit;  // only the excess is kept
  tell(IBoosterEvent::CHARGE_CHANGED, {.color = animal.color});
  if (_throwsWait) throwAll();
}

void AnimalCharges::charge(int color, int value) {
  AnimalCharge& animal = animals.at(size_t(color));
  animal.counter = std::min(value, animal.limit);
  animal.countPetals();
  tell(IBoosterEvent::CHARGE_CHANGED, {.color = color});
}

// The charged animals throw as soon as no petal flies any more.
void AnimalCharges::throwAll() {
  _throwsWait = std::ranges::any_of(animals, [](const AnimalCharge& each) { return each.flyingPetals > 0; });
  if (_throwsWait) return;
  for (AnimalCharge* animal : std::exchange(_ready, {})) askToThrow(*animal);
}

void AnimalCharges::askToThrow(AnimalCharge& animal) {
  if (board.endingSystem->endingInitiated) return;
  if (Context::dispatcher()->hears(IBoosterEvent::THROW))
    return tell(IBoosterEvent::THROW, {.color = animal.color});
  machine().tweens.after(THROW_TIME, {*this, [this, color = animal.color] { thrown(color, {}); }});
}

void AnimalCharges::thrown(int color, Point from) {
  if (disposed()) return;  // the level is over
  AnimalCharge& animal = animals.at(size_t(color));
  tell(IBoosterEvent::PLACE_RANDOM_BOOSTER,
       {.color = color, .action = getBoosterTypeByColor(color), .pos = from, .fly = true});
  animal.aimFired = animal.charged = false;
  if (animal.counter >= animal.limit) animal.counter -= animal.limit;
  animal.limit = nextLimit(animal);
  animal.countPetals();
  tell(IBoosterEvent::CHARGE_CHANGED, {.color = color});
}

// For a player who is far behind, animals may be charged sooner.
int AnimalCharges::nextLimit(const AnimalCharge& animal) const {
  using P = PredictionSystem;
  if (!P::rig_IB_Levels.isList()) return animal.limit;
  int level = board.refillSystem->currentRigLevel;
  bool helps = (RigModel::isEasy() && P::CHANGE_IB_LEVELS_FOR_EASY_RIG) ||
               (RigModel::rigMode() == RigModel::RIG_MODE_REGULAR && P::CHANGE_IB_LEVELS_FOR_REGULAR_RIG);
  int limit = level > 0 && helps ? P::rig_IB_Levels[level - 1][animal.color - 1].whole() : 0;
  return limit > 0 ? std::min(limit, animal.commonLimit) : animal.commonLimit;
}

void AnimalCharges::landed() {
  bool last = _flyingBooster == 1;
  _flyingBooster = std::max(_flyingBooster - 1, 0);
  _aimGems = std::max(_aimGems - 1, 0);
  if (!last) return;
  Context::gameModel().canUseDetonateAnimals(board.boardUtils->checkDAUsability());
  board.state.obstaclesHasLaunched = true;  // the obstacles had their turn in this move
  board.boardUtils->dispatchBoardEvent(BoardEvent::START_ENGINE);
}

// Aims.

// Each charged animal needs a piece to aim at.
bool AnimalCharges::placeAims() {
  for (const AnimalCharge& animal : animals) {
    if (!animal.charged && !animal.precharged) continue;
    GemPtr target = aimTarget(animal.color);
    if (!target || target->type() == AimGem::AIM_TYPE) continue;
    auto aim = make<AimGem>(&board, target->row, target->column, animal.color);
    if (target->downstate() == Gem::LADYBUG_OVER)
      Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_LADYBUG, {.pos = target->pos()});
    board.replace(*target, aim);
  }
  // Aim pieces count anew: a wasp may have stung one away.
  _aimGems = 0;
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (const GemPtr& gem = gemsMatrix.get(row, column); gem && gem->type() == AimGem::AIM_TYPE) ++_aimGems;
  if (_aimGems == 0) return false;
  board.state.animalsBombHasLaunched = true;
  throwAll();
  return true;
}

// The aim piece of that colour, when there is one; else the first piece of the colour, else the first of all.
GemPtr AnimalCharges::aimTarget(int color) const {
  GemPtr colored, other;
  for (auto [row, column] : slotsOf(gemsMatrix)) {
    const GemPtr& gem = gemsMatrix.get(row, column);
    bool aim = gem && gem->type() == AimGem::AIM_TYPE;
    if (aim && gem->color == color) return gem;
    if (!gem || aim) continue;
    // A large piece would leave its other slots blocked for ever.
    bool large = gem == gemsMatrix.get(row, column + 1) || gem == gemsMatrix.get(row + 1, column) ||
                 gem == gemsMatrix.get(row, column - 1) || gem == gemsMatrix.get(row - 1, column);
    GemPtr& first = gem->color == color ? colored : other;
    if (!first && !large) first = gem;
  }
  return colored ? colored : other;
}

// Where an animal aims at a piece that goes, an aim piece keeps the slot for the throw.
void AnimalCharges::keepAim(const GemPtr& gem) {
  bool aims = gem->type() == Gem::NORMAL_TYPE || gem->type() == MovesBomb::MOVES_BOMB_TYPE;
  if (!aims || gem->color <= 0 || gem->color >= int(animals.size())) return;
  GemPtr& aim = _gemsForAiming[size_t(gem->color)];
  if (aim != gem) return;
  aim = nullptr;
  AnimalCharge& animal = animals[size_t(gem->color)];
  if (std::exchange(animal.aimFired, true)) return;
  gemsMatrix.set(gem->row, gem->column, make<AimGem>(&board, gem->row, gem->column, animal.color));
  ++_aimGems;
}

}  // namespace game
