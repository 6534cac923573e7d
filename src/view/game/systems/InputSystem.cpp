#include "view/game/systems/InputSystem.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/CustomCursor.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "platform/device/Window.h"
#include "view/game/AnimalCharges.h"
#include "view/game/elements/Virus.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/HelpersSystem.h"
#include "view/game/systems/ObstaclesSystem.h"

using namespace platform;
using core::CustomCursor;

namespace game {
namespace {

constexpr double REFUSAL_DELAY = 0.2, CURSOR_DELAY = 0.1;
constexpr double PATIENCE = 0.6;      // so long an early swipe waits for the board
constexpr double THROW_PATIENCE = 3;  // for an animal: all else stands still meanwhile

void play(const char* sound) { Context::soundsManager().playSound(sound); }

Slot slotAt(Point onBoard) {
  return {int(std::floor(onBoard.y / Gem::GEM_SLOT_SIZE.y)),
          int(std::floor(onBoard.x / Gem::GEM_SLOT_SIZE.x))};
}

// The first slot on the way from one place to another. A quick finger is some slots further when it is heard
// of again, or beyond the board's edge.
Slot slotAfter(Point from, Point to) {
  Slot own = slotAt(from), last = slotAt(to);
  Point size = Gem::GEM_SLOT_SIZE, way = to - from;
  Slot step{core::MathUtil::signum(last.row - own.row), core::MathUtil::signum(last.column - own.column)};
  if (step.row && step.column) {  // out over the edge that it reaches first; through a corner over both
    double down = ((own.row + (step.row > 0)) * size.y - from.y) / way.y,
           across = ((own.column + (step.column > 0)) * size.x - from.x) / way.x;
    constexpr double corner = 1e-6;
    if (down > across + corner) step.row = 0;
    if (across > down + corner) step.column = 0;
  }
  return {own.row + step.row, own.column + step.column};
}

struct Cursor {
  std::string_view mode;
  const char* texture;
  double scale;
  Point offset;
};
constexpr Cursor CURSORS[] = {{InputSystem::SMASH_MODE, "helpers/smash", 0.8, {-80, -40}},
                              {InputSystem::WAND_MODE, "helpers/wand", 0.8, {-10, -25}},
                              {InputSystem::SWITCH_MODE, "helpers/switch", 0.3, {}},
                              {InputSystem::DRAGON_MODE, "helpers/dragon2", 0.56, {0, -5}}};

}  // namespace

void InputSystem::made() {
  BoardSystem::made();
  instance = this;
  board.on<&InputSystem::onTouchGem>(TouchEvent::TOUCH, *this);
  Context::dispatcher()->on<&InputSystem::onHelper>(HelperEvent::ACTIVATE_HELPER, *this);
  Context::dispatcher()->on<&InputSystem::onHelperUsed>(HelperEvent::HELPER_USED, *this);
}

void InputSystem::onDispose() {
  CustomCursor::removeCustomCursor(board);
  if (instance == this) instance = nullptr;
  _selectedGem = nullptr;
  _earlySwipe = {};
  _earlyUse = {};
  _gemsSwapped = _gemsSwapped2 = {};
  BoardSystem::onDispose();
}

void InputSystem::onHelper(const HelperEvent& event) {
  for (std::string_view aimed : HelpersModel::AIMED)
    if (event.helper == aimed) mode(aimed);
  if (event.helper == DA_MODE) mode(DA_MODE);
  Context::gameModel().activeHelper = event.helper;
}

// A dragon takes its time: another booster may be armed by then.
void InputSystem::onHelperUsed() {
  if (helperWorks()) mode(NORMAL_MODE);
}

void InputSystem::mode(std::string_view value) {
  select(nullptr);  // nothing else is done with it
  _mode = value;
  CustomCursor::removeCustomCursor(board);
  for (const Cursor& cursor : CURSORS) {
    if (cursor.mode != _mode || (_mode == DRAGON_MODE && Context::isMobile())) continue;  // no finger hovers
    auto image = make<Image>(board.boardUtils->getCTexture(cursor.texture));
    image->alpha = 0.85;
    image->scaleX = image->scaleY = cursor.scale;
    Point offset = cursor.offset;
    if (_mode == DRAGON_MODE) offset.y -= image->height() / 2;
    CustomCursor::setCustomCursor(board, image, offset);
  }
  if (_mode == NORMAL_MODE) Context::gameModel().activeHelper.clear();
  highlightRow(std::exchange(_lastDragonRow, -1), false);
  updateCellForBooster({-1, -1});
}

bool InputSystem::helperWorks() const { return _mode == WAITING_MODE || _mode == DA_MODE; }

// Touches.

bool InputSystem::takesTouches() const {
  const TournamentSystem& tournament = Context::tourneySystem();
  if (tournament.playingNowTGame && tournament.disableTGameForUser) return false;
  bool swapRuns = _gemsSwapped2[0] && _gemsSwapped2[0]->isInTween();
  return !locked && !disabled && !board.animalCharges->throwing() && !swapRuns;
}

void InputSystem::onTouchGem(const TouchEvent& event) {
  const Touch* touch = event.on(board);
  if (!touch) return;
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS;

  Phase phase = touch->phase;
  Point at = touch->at;
  Slot cell = slotAt(touch->in(board));
  const GemPtr& swiped = _selectedGem ? _selectedGem : _earlySwipe[0];
  if (phase == Phase::moved && swiped &&
      slotAt(touch->beforeIn(board)) == Slot{swiped->row, swiped->column}) {
    cell = slotAfter(touch->beforeIn(board), touch->in(board));
    at = board.toStage({(cell.column + 0.5) * Gem::GEM_SLOT_SIZE.x, (cell.row + 0.5) * Gem::GEM_SLOT_SIZE.y});
  }
  const TutorialsModel& lessons = Context::tutorialsModel();
  if (lessons.isTutorialDisplayed() && !lessons.isLocationPermitted(at.x, at.y)) return;

  GemPtr gem = gemsMatrix.get(cell.row, cell.column);
  if (!takesTouches()) return rememberSwipe(gem, phase);
  bool aims = _mode == SMASH_MODE || _mode == WAND_MODE || _mode == DRAGON_MODE;
  // A second tap was meant for the button that is gone.
  if (!gem || (aims && touch->taps > 1 && phase != Phase::hover)) return;
  if (phase == Phase::began) onGemDown(gem);
  if (phase == Phase::moved) onGemMove(gem);
  if (phase == Phase::ended && std::exchange(_tapsAgain, false)) select(nullptr);
  if (_mode == SMASH_MODE || _mode == SWITCH_MODE) updateCellForBooster(cell);
  if (_mode != DRAGON_MODE) return;
  updateDragonRow(cell.row);
  if (phase == Phase::ended) aim(gem);
}

// The board looks ready a moment before it is.
void InputSystem::rememberSwipe(const GemPtr& gem, Phase phase) {
  auto& [from, to] = _earlySwipe;
  bool throwing = board.animalCharges->throwing();
  bool counts = (locked || throwing) && !disabled && _mode == NORMAL_MODE;
  if (!counts || phase == Phase::began || (phase == Phase::ended && !to)) _earlySwipe = {};
  if (!counts || !gem || gem->moving() || !canMove(*gem)) return;
  if (phase == Phase::began) from = gem;
  if (phase == Phase::moved && from && !to && gem != from) to = gem;
  _earlySwipeCounts = machine().tweens.now() + (throwing ? THROW_PATIENCE : PATIENCE);
}

void InputSystem::whenOpen(Call<> use) {
  if (takesTouches()) return use();
  if (!disabled) _earlyUse = std::move(use);
}

void InputSystem::onOpened() {
  double now = machine().tweens.now();
  if (disabled) _earlySwipe = {}, _earlyUse = {};
  if (board.animalCharges->throwing() && now <= _earlySwipeCounts) _earlySwipeCounts = now + THROW_PATIENCE;
  if (!takesTouches()) return;  // an animal throws first, or a shuffle comes
  auto [from, to] = std::exchange(_earlySwipe, {});
  auto use = std::exchange(_earlyUse, {});
  if (Context::popUpManager().panelsNo() > 0) return;  // a lesson, or the last move is over
  use();
  if (!from || _mode != NORMAL_MODE || !canMove(*from) || (to && now > _earlySwipeCounts)) return;
  select(from);
  if (to) onGemMove(to);
}

void InputSystem::onGemDown(const GemPtr& gem) {
  gem->hinted(false);
  _tapsAgain = gem == _selectedGem;
  if (_tapsAgain) return;
  gem->selected(false);
  if (_mode == SMASH_MODE || _mode == WAND_MODE) return aim(gem);
  if (!swaps()) return;
  if (trySwap(gem)) return select(nullptr);
  select(canMove(*gem) ? gem : nullptr);
}

// A swipe swaps as soon as the finger enters the next slot.
void InputSystem::onGemMove(const GemPtr& gem) {
  if (!swaps() || !_selectedGem || gem == _selectedGem) return;
  trySwap(gem);
  select(nullptr);
}

bool InputSystem::canMove(const Gem& gem) const {
  bool movable = gem.isMovable() || (_mode == SWITCH_MODE && !gem.isBlocking() && gem.state().empty());
  return movable && !gem.isInTween() && !gem.removed();
}

bool InputSystem::trySwap(const GemPtr& gem) {
  // Boosters and enemies may have reached the selected one meanwhile.
  if (!_selectedGem || !canMove(*_selectedGem) || !canMove(*gem)) return false;
  if (!board.boardUtils->areNeighbors(*_selectedGem, *gem)) return false;
  swapGems({_selectedGem, gem});
  return true;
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

void InputSystem::swapGems(const Pair& pair) {
  GameModel& model = Context::gameModel();
  model.gemsDestroyedThisMove = 0;
  model.gemsDestroyedMessages.assign(6, -1);
  const auto& [first, second] = pair;
  bool byRope = board.boardUtils->hasRopeBetween(first->row, first->column, second->row, second->column);
  bool isValid = !byRope && isValidSwap(pair);
  play("swap");
  _hasUsedSwitch = _mode == SWITCH_MODE;
  if (_hasUsedSwitch) {
    mode(NORMAL_MODE);
    Context::helpersModel().targetFound(SWITCH_MODE);
    Context::dispatcher()->send(HelperEvent::HELPER_USED, {.helper = std::string(SWITCH_MODE)});
    play("switch");
    Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);
  }
  if (isValid || _hasUsedSwitch)
    carryOut(pair);
  else
    refuse(pair, byRope);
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
  Context::gameModel().boardMoves = true;
  Context::dispatcher()->send(GameEvent::SHOW_TASKS);  // who plays wants to see them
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

void InputSystem::aim(const GemPtr& gem) {
  bool flies = _mode == DRAGON_MODE;
  if (flies ? board.helpersSystem->dragonFlying()
            : gem->isInTween() || gem->type() == Virus::VIRUS_GENERATOR_TYPE)
    return;
  HelperEvent use{.helper = std::string(_mode), .dragonRow = _lastDragonRow, .helperGem = gem};
  mode(flies ? NORMAL_MODE : WAITING_MODE);
  Context::gameModel().boardMoves = true;
  Context::helpersModel().targetFound(use.helper);
  Context::dispatcher()->send(HelperEvent::USE_HELPER, use);
}

void InputSystem::updateCellForBooster(Slot cell) {
  if (cell == _lastHighlightedCell) return;
  for (auto [at, on] : {std::pair(_lastHighlightedCell, false), {cell, true}})
    if (const GemPtr& gem = gemsMatrix.get(at.row, at.column)) gem->selected(on);
  _lastHighlightedCell = cell;
}

void InputSystem::updateDragonRow(int row) {
  if (row == _lastDragonRow) return;
  highlightRow(std::exchange(_lastDragonRow, row), false);
  highlightRow(row, true);
}

void InputSystem::highlightRow(int row, bool on) {
  for (int column = 0; column < gemsMatrix.columns(row); ++column)
    if (const GemPtr& gem = gemsMatrix.get(row, column)) gem->selected(on);
}

}  // namespace game
