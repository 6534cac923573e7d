#include "view/game/elements/Gem.h"

#include <cmath>
#include <numbers>

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/DisplayUtil.h"
#include "events/BoardEvent.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/BoardConfig.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/MatchingSystem.h"

using namespace platform;

namespace game {
namespace {

Gem::Point placeOf(int row, int column) {
  return {column * Gem::GEM_SLOT_SIZE.x, row * Gem::GEM_SLOT_SIZE.y};
}

double speed() { return Gem::GEM_SLOT_SIZE.y / BoardConfig::GEM_MOVE_TIME; }  // units a second

}  // namespace

void Gem::made() {
  Container::made();
  if (!idleDelay)
    idleDelay = _type == NORMAL_TYPE ? std::array<double, 2>{40, 70} : std::array<double, 2>{16, 24};
  centerGem();
  if (_container) _container->add(self());
  createChildren();
  type(_type);
}

void Gem::onDispose() {
  announceDestruction();
  if (MatchingSystem::inst) MatchingSystem::inst->isComboExplosionInitiated = false;
  _removed = true;
  stopIdle();
  destroyGem();
  if (_removeEffect) _removeEffect->dispose();
  _landed = {};
  _falling = false;
  _tween = _squeeze = _explodingPulse = _explosion = nullptr;
  _hintPulse = nullptr;
  Container::onDispose();
}

void Gem::announceDestruction() {
  Board* board = std::exchange(_container, nullptr);
  BoardUtils* utils = BoardUtils::instance;
  if (board && utils && &utils->getBoard() == board)
    utils->dispatchBoardEvent(BoardEvent::GEM_DESTROYED, {self()});
}

void Gem::delayedDispose(double multiplier) {
  double pace = _container ? _container->pace() : 1;
  machine().tweens.after(BoardConfig::GEM_DESTROY_DELAY * multiplier / pace, {*this, [this] { dispose(); }});
}

bool Gem::boardPlays() const { return gem && _container && _container->playing; }

// What the systems ask.

bool Gem::isMovable() const {
  return _state.empty() && (_type == NORMAL_TYPE || isExplosive() || _type == BLUEBERRY_TYPE ||
                            _type == SILVERC_TYPE || _type == GOLDC_TYPE);
}

bool Gem::isBlocking() const {
  return !_state.empty() &&
         (_state == ICED_STATE || _state == SNOW_STATE || _state == SPIT_STATE || _state == SACK_STATE2);
}

bool Gem::isExplosive() const {
  return _type == ROW_BOMB_TYPE || _type == COLUMN_BOMB_TYPE || _type == WRAPPED_BOMB_TYPE ||
         _type == COLOR_BOMB_TYPE;
}

bool Gem::isColorBlast() const { return _type == WRAPPED_BOMB_TYPE && color == 5; }

double Gem::matchesLeft() const {
  if (_state == DOUBLE_LOCKED_STATE) return 3;
  if (_state == SPIT_STATE) return 1.5;
  bool twice =
      _state == ICED_STATE || _state == LOCKED_STATE || _state == SACK_STATE || _state == SACK_STATE2;
  return twice ? 2 : 1;
}

Gem::Point Gem::pos() const { return gem ? toStage({gem->x, gem->y}) : Point(); }

// Movements.

bool Gem::isInTween() const { return _tween && _tween->active(); }

void Gem::centerGem() {
  Point place = placeOf(row, column);
  x = place.x, y = place.y;
}

bool Gem::moveTo(int toRow, int toColumn, Landed onComplete, double time, double delay, Ease ease) {
  if (toRow == row && toColumn == column) return false;
  if (auto before = std::exchange(_tween, nullptr)) before->finish();
  Point place = placeOf(toRow, toColumn);
  if (time == 0) time = (place - Point{x, y}).length() / speed();
  _enters = row < 0;
  row = toRow, column = toColumn;
  if (_container) _container->indexOf(*this, _container->count() - 1);
  auto landed = [this, onComplete = std::move(onComplete)] {
    _enters = false;
    Container::clip.reset();
    onComplete(self());
  };
  _tween = machine().tweens.to(*this, time, {{&x, place.x}, {&y, place.y}},
                               {.delay = delay, .ease = ease, .done = {*this, std::move(landed)}});
  return true;
}

void Gem::fakeSwap(int toRow, int toColumn) {
  sway(placeOf(toRow, toColumn), 1.8 * BoardConfig::GEM_MOVE_TIME);
}

void Gem::fakeSemiSwap(int toRow, int toColumn) {
  sway((placeOf(row, column) + placeOf(toRow, toColumn)) * 0.5, BoardConfig::GEM_MOVE_TIME);
}

void Gem::sway(Point to, double time) {
  if (auto before = std::exchange(_tween, nullptr)) before->finish();
  _tween = machine().tweens.to(*this, time, {{&x, to.x}, {&y, to.y}},
                               {.ease = ease::sineInOut, .repeat = 1, .yoyo = true});
}

bool Gem::dropTo(int toRow, int toColumn, Landed onComplete) {
  if (toRow == row && toColumn == column) return false;
  if (_falling) {
    x = _destination.x, y = _destination.y;
    endFall();
  }
  _destination = placeOf(toRow, toColumn);
  Point way = _destination - Point{x, y};
  double length = way.length();
  _velocity = length > 0 ? way * (speed() / length) : Point();
  _landed = std::move(onComplete);
  row = toRow, column = toColumn;
  if (_container) {
    _container->indexOf(*this, _container->count() - 1);
    if (!_falling) _container->letFall(self());
  }
  _falling = true;
  return true;
}

bool Gem::moveTick(double seconds) {
  if (!_falling) return false;
  Point step = _velocity * seconds;
  bool arrives = step.length() >= (_destination - Point{x, y}).length();
  x += step.x, y += step.y;  // a piece that falls on keeps its speed, so it isn't held back here
  if (arrives) endFall();
  return _falling;
}

void Gem::endFall() {
  _falling = false;
  std::exchange(_landed, {})(self());
}

// The end.

void Gem::remove() {
  if (_removed) return;
  _removed = true;
  if (!boardPlays()) return dispose();
  if (overlay) core::DisplayUtil::playAndDispose(*std::exchange(overlay, nullptr));
  GameModel& model = Context::gameModel();
  double slowly = slowingAD > 0 ? slowingAD : 1;

  if (_type == GOLDC_TYPE) {
    if (model.otherTaskStillActual(TaskVO::COLLECT_COINS_TASK)) return delayedDispose(0.1);
    return breakUp(clip("gems/logbreak", 18, Context::isMobile() ? 1.2 : 1));
  }
  if (_type == BLUEBERRY_TYPE || _type == SILVERC_TYPE) {
    if (model.otherTaskStillActual(TaskVO::COLLECT_BLUEBERRIES_TASK)) return delayedDispose(0.5);
    return breakUp(clip("gems/blueberrybreak", 18, 1, {4, 0}), _type == SILVERC_TYPE ? 6 : 0);
  }
  if (_type == NORMAL_TYPE || _type == "movesBomb") {
    if (blown) return dispose();
    bool intoBoss = model.mode() == GameModel::BOSS_MODE && BoardUtils::instance->isBossNear(*this);
    if (intoBoss || collected())
      gem->visible(false);
    else if (removeMoveTarget)
      flyToTarget();
    else
      shatter();
  } else {
    uint32_t tint = 0xffffff;
    if (isStandardColor(color))
      tint = uint32_t(core::LayoutManager::ask("Colors.txtMoveBombColors")[color - 1].number(tint));
    burst("effects/removeEffect", 24, tint);
    shrink();
  }
  delayedDispose(slowly);
}

void Gem::removeOnStingFX() {
  _removed = true;
  shatter();
  delayedDispose(slowingAD > 0 ? slowingAD : 1);
}

bool Gem::collected() {
  GameModel& model = Context::gameModel();
  if (std::ranges::find(model.colorsOfTasks, color) == model.colorsOfTasks.end()) return false;
  if (!model.taskStillActual(color)) return false;
  earlyDestroyForCollecting = true;
  Context::dispatcher()->send(ScoreEvent::DESTROY_GEM, {.pos = pos(),
                                                        .row = row,
                                                        .column = column,
                                                        .color = color,
                                                        .countMult = _state == DIRTY_STATE ? -1 : countMult});
  return true;
}

void Gem::flyToTarget() {
  Point target = *removeMoveTarget;
  double dx = std::trunc(x - target.x), dy = std::trunc(y - target.y);
  double distance = std::trunc(std::hypot(dx, dy)), angle = std::atan2(dy, dx) + std::numbers::pi / 4;
  Point bend = target + Point{std::cos(angle), std::sin(angle)} * (distance / 2);
  machine().tweens.along(*this, 0.7, {&x, &y, {bend, target}}, {{&scaleX, 0.3}, {&scaleY, 0.3}, {&alpha, 0}});
}

// The slot is free after the common delay, whatever the length of the clip.
void Gem::breakUp(const std::shared_ptr<MovieClip>& pieces, int firstFrame) {
  gem->visible(false);
  add(pieces);
  core::DisplayUtil::playAndDispose(*pieces, {}, firstFrame);
  double length = (pieces->frames() - firstFrame) / pieces->framesPerSecond,
         free = BoardConfig::GEM_DESTROY_DELAY;
  if (length > free) machine().tweens.after(free, {*this, [this] { announceDestruction(); }});
  machine().tweens.after(std::max(length, free), {*this, [this] { dispose(); }});
}

// Into bits of its colour. The burst's first frame shows the whole piece, so its picture goes at once.
void Gem::shatter() {
  burst("effects/gem" + std::to_string(color) + "break", 22);
  gem->visible(false);
}

// On the board, just below the piece.
void Gem::burst(std::string_view effect, double framesPerSecond, uint32_t tint) {
  _removeEffect = clip(effect, framesPerSecond);
  _removeEffect->tint = tint;
  if (Container* board = parent()) {
    _removeEffect->x += x, _removeEffect->y += y;
    board->add(_removeEffect, board->indexOf(*this));
    core::DisplayUtil::playAndDispose(*_removeEffect);
  }
}

// While the burst plays.
void Gem::shrink() {
  if (_squeeze) _squeeze->kill();
  machine().tweens.to(*gem, _removeEffect->duration(), {{&gem->scaleX, 0}, {&gem->scaleY, 0}},
                      {.ease = ease::backIn});
  if (destroyedByBooster) machine().tweens.to(*gem, 1, {{&gem->y, -30, true}});
}

}  // namespace game
