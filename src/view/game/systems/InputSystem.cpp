#include "view/game/systems/InputSystem.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/CustomCursor.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "platform/device/Window.h"
#include "view/game/AnimalCharges.h"
#include "view/game/elements/Virus.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/ObstaclesSystem.h"

using namespace platform;
using core::CustomCursor;

namespace game {
namespace {

constexpr double REFUSAL_DELAY = 0.2, CURSOR_DELAY = 0.1;

void play(const char* sound) { Context::soundsManager().playSound(sound); }

Slot slotAt(Point onBoard) {
  return {int(std::floor(onBoard.y / Gem::GEM_SLOT_SIZE.y)),
          int(std::floor(onBoard.x / Gem::GEM_SLOT_SIZE.x))};
}

// The slot beside `from` that a swipe means. Between two reports of the touch a quick finger crosses several
// slots, mostly a little aslant: then the longer way counts. Exactly aslant it means no neighbour.
Slot slotTowards(Point from, Point to) {
  Slot own = slotAt(from), last = slotAt(to);
  Slot step{core::MathUtil::signum(last.row - own.row), core::MathUtil::signum(last.column - own.column)};
  double across = std::fabs(to.x - from.x), down = std::fabs(to.y - from.y);
  constexpr double exactly = 1;
  if (step.row && step.column && std::fabs(across - down) > exactly)
    (across > down ? step.row : step.column) = 0;
  return {own.row + step.row, own.column + step.column};
}

// The boosters that wait for a target, and what the pointer carries meanwhile.
struct Cursor {
  std::string_view booster;
  const char* texture;
  double scale;
  Point offset;
};
constexpr Cursor CURSORS[] = {{HelpersModel::SMASH, "helpers/smash", 0.8, {-80, -40}},
                              {HelpersModel::WAND, "helpers/wand", 0.8, {-10, -25}},
                              {HelpersModel::SWITCH, "helpers/switch", 0.3, {}},
                              {HelpersModel::DRAGON, "helpers/dragon2", 0.56, {0, -5}}};

}  // namespace

void InputSystem::made() {
  BoardSystem::made();
  instance = this;
  board.on<&InputSystem::onTouchGem>(TouchEvent::TOUCH, *this);
  Context::dispatcher()->on<&InputSystem::onHelper>(HelperEvent::ACTIVATE_HELPER, *this);
}

void InputSystem::onDispose() {
  CustomCursor::removeCustomCursor(board);
  if (instance == this) instance = nullptr;
  _selectedGem = nullptr;
  _targets.clear();
  _early = _gemsSwapped = _gemsSwapped2 = {};
  BoardSystem::onDispose();
}

bool InputSystem::needsTarget(std::string_view booster) {
  return std::ranges::find(CURSORS, booster, &Cursor::booster) != std::end(CURSORS);
}

const std::string& InputSystem::armed() { return Context::gameModel().activeHelper; }

void InputSystem::onHelper(const HelperEvent& event) {
  if (needsTarget(event.helper)) arm(event.helper);
}

void InputSystem::arm(const std::string& booster) {
  select(nullptr);
  lightUp({});
  _early = {};
  Context::gameModel().activeHelper = booster;
  CustomCursor::removeCustomCursor(board);
  auto cursor = std::ranges::find(CURSORS, booster, &Cursor::booster);
  bool isDragon = booster == HelpersModel::DRAGON;
  if (cursor == std::end(CURSORS) || (isDragon && Context::isMobile())) return;  // no finger hovers
  auto image = make<Image>(board.boardUtils->getCTexture(cursor->texture));
  image->alpha = 0.85;
  image->scaleX = image->scaleY = cursor->scale;
  Point offset = cursor->offset;
  if (isDragon) offset.y -= image->height() / 2;
  CustomCursor::setCustomCursor(board, image, offset);
}

// Touches.

bool InputSystem::takesTouches() const {
  const TournamentSystem& tournament = Context::tourneySystem();
  bool isOver = tournament.playingNowTGame && tournament.disableTGameForUser;
  return !locked && !disabled && !isOver && !board.animalCharges->throwing();
}

bool InputSystem::swaps() const { return armed().empty() || armed() == HelpersModel::SWITCH; }

void InputSystem::onTouchGem(const TouchEvent& event) {
  const Touch* touch = event.on(board);
  if (!touch) return;
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS;
  if (disabled) return;

  // A swipe: the finger leaves the slot where it came down.
  Phase phase = touch->phase;
  Point from = board.fromStage(touch->start), to = touch->in(board);
  Slot start = slotAt(from), cell = slotAt(to);
  bool swipes = swaps() && phase == Phase::moved && cell != start && slotAt(touch->beforeIn(board)) == start;
  Point at = touch->at;
  if (swipes) {
    cell = slotTowards(from, to);
    at = board.toStage({(cell.column + 0.5) * Gem::GEM_SLOT_SIZE.x, (cell.row + 0.5) * Gem::GEM_SLOT_SIZE.y});
  }
  const TutorialsModel& lessons = Context::tutorialsModel();
  if (lessons.isTutorialDisplayed() && !lessons.isLocationPermitted(at.x, at.y)) return;

  const GemPtr gem = gemsMatrix.get(cell.row, cell.column);
  if (!gem) return;
  if (!armed().empty()) lightUp(targetsAt(gem));
  if (phase == Phase::began) _early = {};
  if (swaps()) {
    if (swipes) swapOrHit({gemsMatrix.get(start.row, start.column), gem});
    if (phase == Phase::began && takesTouches()) tap(gem);
  } else if (touch->taps == 1 && phase == (armed() == HelpersModel::DRAGON ? Phase::ended : Phase::began)) {
    swapOrHit({gem, gem});  // a double tap's second one was meant for the booster's button
  }
}

// An obstacle may have taken its slot since it was touched.
bool InputSystem::isInPlace(const Gem& gem) const {
  return !gem.isInTween() && !gem.removed() && gemsMatrix.get(gem.row, gem.column).get() == &gem;
}

// A swipe or a target that comes a little early counts when the board opens, if it still stands there.
void InputSystem::swapOrHit(const Pair& touched) {
  if (!takesTouches()) {
    _early = touched, _earlyAt = {touched[1]->row, touched[1]->column};
  } else if (swaps()) {
    select(nullptr);
    trySwap(touched);
  } else {
    hit(touched[1]);
  }
}

void InputSystem::onEngineStopped() {
  if (!takesTouches()) return;  // animals throw, or a shuffle comes
  Pair early = std::exchange(_early, {});
  bool goesOn = Context::gameModel().movesLeft() > 0 && !Context::tutorialsModel().isTutorialDisplayed();
  if (early[1] && goesOn && Slot{early[1]->row, early[1]->column} == _earlyAt) return swapOrHit(early);
  lightUp({});  // a booster's targets have moved
}

// The first tap selects a piece, the second one swaps it with its neighbour or lets it go.
void InputSystem::tap(const GemPtr& gem) {
  gem->hinted(false);
  GemPtr selected = _selectedGem;
  select(nullptr);
  if (gem != selected && !trySwap({selected, gem}) && canMove(*gem)) select(gem);
}

void InputSystem::select(const GemPtr& gem) {
  if (_selectedGem) _selectedGem->selected(false);
  _selectedGem = gem;
  if (!gem) return;
  gem->selected(true);
  play("selectGem");
  CustomCursor::hideCursorTemporarely(board);
  if (!Context::isMobile()) return;
  Point middle = Point{gem->x, gem->y} + Gem::GEM_SLOT_SIZE * 0.5 - Point{20, 20};
  machine().tweens.after(CURSOR_DELAY,
                         {*this, [this, middle] { CustomCursor::showCursorTemporarely(board, middle); }});
}

// Swaps.

bool InputSystem::canMove(const Gem& gem) const {
  bool movable =
      gem.isMovable() || (armed() == HelpersModel::SWITCH && !gem.isBlocking() && gem.state().empty());
  return movable && isInPlace(gem);
}

// False when these two can't be swapped at all. A swap that leads to nothing is refused.
bool InputSystem::trySwap(const Pair& pair) {
  const auto& [first, second] = pair;
  if (!first || !canMove(*first) || !canMove(*second)) return false;
  if (!board.boardUtils->areNeighbors(*first, *second)) return false;
  GameModel& model = Context::gameModel();
  model.gemsDestroyedThisMove = 0;
  model.gemsDestroyedMessages.assign(6, -1);
  bool byRope = board.boardUtils->hasRopeBetween(first->row, first->column, second->row, second->column);
  bool isValid = !byRope && isValidSwap(pair);
  play("swap");
  _hasUsedSwitch = armed() == HelpersModel::SWITCH;
  if (_hasUsedSwitch) {
    payArmed();
    Context::dispatcher()->send(HelperEvent::HELPER_USED, {.helper = std::string(HelpersModel::SWITCH)});
    play("switch");
    Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);
  }
  if (isValid || _hasUsedSwitch)
    carryOut(pair);
  else
    refuse(pair, byRope);
  return true;
}

bool InputSystem::isValidSwap(const Pair& pair) const {
  const auto& [first, second] = pair;
  if (first->isExplosive() && second->isExplosive()) return true;
  if ((first->isColorBlast() && BoardUtils::takesColorBlast(*second)) ||
      (second->isColorBlast() && BoardUtils::takesColorBlast(*first)))
    return true;
  Grid<GemPtr> future = gemsMatrix;
  future.set(first->row, first->column, second);
  future.set(second->row, second->column, first);
  auto endsInLine = [&](const Gem& gem) {
    return std::ranges::any_of(LINES_OF_THREE, [&](const auto& line) {
      return board.boardUtils->sameGem(gem.row, gem.column, line, &future);
    });
  };
  return endsInLine(*first) || endsInLine(*second);
}

// The move is paid at once. While both are on their way, their slots are empty, and nothing else may fall
// into them.
void InputSystem::carryOut(const Pair& pair) {
  const auto& [first, second] = pair;
  Slot from{first->row, first->column}, to{second->row, second->column};
  for (auto [slot, coming] : {std::pair(from, second), {to, first}}) {
    gemsMatrix.set(slot.row, slot.column, nullptr);
    board.reservedMatrix.set(slot.row, slot.column, coming);
  }
  first->moveTo(to.row, to.column, {*this, [this](const GemPtr& gem) { onLanded(gem); }});
  second->moveTo(from.row, from.column, {*this, [this](const GemPtr& gem) {
                                           board.boardUtils->gemMovementComplete(gem);
                                           if (board.hasBulls)
                                             board.boardUtils->dispatchBoardEvent(BoardEvent::PREPARE_BULLS);
                                         }});
  _gemsSwapped = _gemsSwapped2 = pair;
  locked = true;
  Context::dispatcher()->send(GameEvent::SHOW_TASKS);
  if (_hasUsedSwitch) return;
  Context::gameModel().movesLeft(Context::gameModel().movesLeft() - 1);
  if (board.hasMovesBombs) board.obstaclesSystem->updateMovesBombs();
}

void InputSystem::onLanded(const GemPtr& gem) {
  BoardUtils& utils = *board.boardUtils;
  utils.gemMovementComplete(gem);
  board.state.resetAfterMatchInitiated();
  utils.dispatchBoardEvent(BoardEvent::START_ENGINE);
}

void InputSystem::refuse(const Pair& pair, bool byRope) {
  const auto& [first, second] = pair;
  auto bounce = byRope ? &Gem::fakeSemiSwap : &Gem::fakeSwap;
  ((*first).*bounce)(second->row, second->column);
  ((*second).*bounce)(first->row, first->column);
  machine().tweens.after(REFUSAL_DELAY, {*this, [] {
                                           play("invalidSwap");
                                           play("swap");
                                         }});
}

// Targets of boosters.

std::vector<GemPtr> InputSystem::targetsAt(const GemPtr& gem) const {
  if (armed() != HelpersModel::DRAGON) return {gem};
  std::vector<GemPtr> row;
  for (int column = 0; column < gemsMatrix.columns(gem->row); ++column)
    if (const GemPtr& each = gemsMatrix.get(gem->row, column)) row.push_back(each);
  return row;
}

void InputSystem::lightUp(const std::vector<GemPtr>& targets) {
  for (const GemPtr& gem : std::exchange(_targets, targets)) gem->selected(gem == _selectedGem);
  for (const GemPtr& gem : _targets) gem->selected(true);
}

void InputSystem::hit(const GemPtr& gem) {
  bool isDragon = armed() == HelpersModel::DRAGON;
  if (!isDragon && (!isInPlace(*gem) || gem->type() == Virus::VIRUS_GENERATOR_TYPE)) return;
  HelperEvent use{.helper = armed(), .dragonRow = gem->row, .helperGem = gem};
  payArmed();
  board.startEngine();  // it runs until the booster has done its work
  Context::dispatcher()->send(HelperEvent::USE_HELPER, use);
}

void InputSystem::payArmed() {
  Context::helpersModel().spend(armed());
  if (armed() != HelpersModel::WAND) board.obstaclesSystem->missesTurn = true;
  arm({});
}

}  // namespace game
