#include "view/game/elements/Tortoise.h"

#include "controller/Context.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "view/game/Board.h"

using namespace platform;

namespace game {

void Tortoise::made() {
  Obstacle::made();
  idleDelay = {14, 24};
}

void Tortoise::type(Kind value) {
  bool hides = value == TORTOISE_TYPE1;
  if (hides) justChanged = !container()->state.animalsBombHasLaunched;
  if (!showSkeleton(ARMATURE_NAME, "game11")) return Gem::type(value);
  typeOnly(value);
  if (hides)
    gemArmature->play("hide");
  else
    gemArmature->standAtStart("idle");
  idle();
  addMovesCounter();
}

void Tortoise::playIdle() {
  if (type() == TORTOISE_TYPE2) Obstacle::playIdle();
}

void Tortoise::remove() {
  if (!beginRemoval()) return;
  hidePicture();
  Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_TORTOISE, {.pos = pos()});
  // While a goal collects them, the snail itself flies there.
  if (!Context::gameModel().otherTaskStillActual(TaskVO::COLLECT_TORTOISE_TASK))
    burst("gems/tortoisebreak", 18);
  disposeLater();
}

}  // namespace game
