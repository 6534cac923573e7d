/*
 * Runs two kinds of obstacle, the minion that flies and stings and the generator that swells when
 * hit. A hit on the generator is remembered until `canThrow` uses it up. A minion's flight lifts
 * its picture over the slot, and its sting brings it down again. Flight, sting and death mark it
 * as busy, which keeps idle movements from breaking in.
 */
#include "view/game/elements/Minion.h"

#include "platform/Machine.h"
#include "view/game/BoardConfig.h"

using namespace platform;

namespace game {

static constexpr double LIFT = 60;  // how high it flies over its slot

Minion::Minion(Board* container, int row, int column, Kind minionType, int minionsThrown, double intelligence)
    : Obstacle(0, container, row, column, minionType),
      intelligence(intelligence),
      minionsThrown(minionsThrown) {
  bool minion = minionType == MINION_TYPE;
  if (minion) gemScale = phoneScale(1, 0.8);
  // Only minions get timed idle movements; {0, 0} means never.
  idleDelay = minion ? std::array{1.0, 3.0} : std::array{0.0, 0.0};
}

void Minion::type(Kind value) {
  if (!showSkeleton(std::string(value) + "Anim", "game17")) return Gem::type(value);
  typeOnly(value);
  if (value == MINION_GENERATOR_TYPE)
    gemArmature->play("idle", 0);
  else
    gemArmature->standAtStart("idle");
  idle();
  addMovesCounter();
}

void Minion::playIdle() {
  // A movement that falls into a busy time is dropped, not made up for; `idle` sets the next time
  // anyway.
  if (machine().tweens.now() >= _busyUntil && !removed()) Obstacle::playIdle();
}

void Minion::playFor(double seconds, std::string_view animation, int plays) {
  _busyUntil = machine().tweens.now() + seconds;
  if (gemArmature) gemArmature->play(animation, plays);
}

void Minion::swell(double scale, double seconds) {
  if (type() == MINION_GENERATOR_TYPE)
    machine().tweens.to(*gem, seconds, {{&gem->scaleX, scale}, {&gem->scaleY, scale}});
}

void Minion::hit() {
  _recentHit = true;
  playSound("bee_nest_disturb");
  swell(1.3, 0.8);
}

bool Minion::canThrow() {
  // Several hits before the question count as one.
  if (!std::exchange(_recentHit, false)) return false;
  swell(1, 0.4);
  return true;
}

bool Minion::moveTo(int row, int column, Landed onComplete, double time, double delay, Ease ease) {
  _flying = true;
  playFor(time + delay, "idle", 0);
  playSound("bee_fly");
  // A relative step: the picture goes from 42 to -18 while the piece itself moves to its slot.
  // Each flight needs one `sting` to undo it, or the lifts add up.
  machine().tweens.to(*gem, 0.5, {{&gem->y, -LIFT, true}});
  return Obstacle::moveTo(row, column, std::move(onComplete), time, delay, ease);
}

void Minion::sting(Call<const std::shared_ptr<Minion>&> onComplete) {
  playFor(1, "sting");
  // The hit is reported at 0.5 seconds, before the picture sinks from 0.75 to 1.05.
  machine().tweens.to(*gem, 0.3, {{&gem->y, LIFT, true}}, {.delay = 0.75});
  auto hits = [this, onComplete = std::move(onComplete)] {
    playSound("bee_hit_gem");
    onComplete(std::static_pointer_cast<Minion>(self()));
  };
  machine().tweens.after(0.5, {*this, std::move(hits)});
}

void Minion::remove() {
  if (type() == MINION_GENERATOR_TYPE) return Obstacle::remove();
  if (!beginRemoval()) return;
  // The animation and the disposal share one delay, so the piece stays until its death has been
  // played.
  playFor(BoardConfig::MINION_DESTROY_DELAY, "die");
  playSound("bee_die");
  disposeAfter(BoardConfig::MINION_DESTROY_DELAY);
}

}  // namespace game
