#include "view/game/elements/Bull.h"

#include "events/BoardEvent.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void Bull::type(Kind value) {
  if (!showSkeleton("bullAnim", "game17", {2, -2})) return Gem::type(value);
  typeOnly(value);
  gemArmature->on<&Bull::onPlayed>(Armature::COMPLETE, *this);
  show(A_IDLE);
  idle();
}

void Bull::show(Animation animation) {
  static constexpr std::string_view NAMES[] = {"idle", "run", "hit"};
  _animation = animation;
  if (gemArmature) gemArmature->play(NAMES[animation]);
}

void Bull::onPlayed() {
  if (_animation == A_RUN) show(A_RUN);
  if (_animation == A_HIT) show(A_IDLE);
}

void Bull::playIdle() {
  if (_animation == A_IDLE) show(A_IDLE);
}

void Bull::rideTo(Slot destination, std::vector<GemPtr> burnedGems, int dirx) {
  constexpr double timePerGem = 0.15;
  BoardEffects::instance->slowingAnnounceDestruction(burnedGems);
  _inTheWay = std::move(burnedGems);
  container()->state.actionStarted();
  gem->scaleX = gemScale * dirx;
  show(A_RUN);
  Point to{destination.column * GEM_SLOT_SIZE.x, destination.row * GEM_SLOT_SIZE.y};
  TweenOptions ride{.ease = ease::linear};
  ride.update = {*this, [this] { onStep(); }};
  ride.done = {*this, [this] { onArrived(); }};
  machine().tweens.to(*this, timePerGem * double(_inTheWay.size()), {{&x, to.x}, {&y, to.y}}, ride);
}

void Bull::knockDown(const GemPtr& gem) {
  BoardUtils::instance->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {gem}, .removedByBull = true});
  if (gem->row == row && gem->column == column) gem->clearContainer();  // the bull has its slot
}

void Bull::onStep() {
  constexpr double near = 10;
  if (Container* board = parent()) board->indexOf(*this, board->count() - 1);  // before all that falls
  for (size_t i = 0; i < _inTheWay.size();) {
    GemPtr gem = _inTheWay[i];
    bool here = std::abs(gem->x - x) <= near && std::abs(gem->y - y) <= near;
    if (gem->removed() || !here) {
      ++i;
      continue;
    }
    _inTheWay.erase(_inTheWay.begin() + ptrdiff_t(i));
    knockDown(gem);
  }
}

// Two bulls may run towards each other.
void Bull::onDispose() {
  _inTheWay.clear();
  Obstacle::onDispose();
}

void Bull::onArrived() {
  auto left = std::exchange(_inTheWay, {});
  std::erase_if(left, [](const GemPtr& gem) { return gem->removed(); });
  for (const GemPtr& gem : left) knockDown(gem);
  show(left.empty() ? A_IDLE : A_HIT);
  BoardStateVO& state = container()->state;
  state.actionEnded();
  state.obstaclesHasLaunched = false;  // the others' turn comes now
  BoardUtils::instance->dispatchBoardEvent(BoardEvent::START_ENGINE);
}

}  // namespace game
